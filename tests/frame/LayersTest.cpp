#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <string>
#include <string_view>

namespace {

// Where a folder stands, and the highest place that it may include. Folders of one place may use each other.
struct Layer {
  int place, reach;
};
const std::map<std::string, Layer> layers = {
    {"base", {0, 0}},       {"engine", {1, 1}},     {"framework", {2, 2}},
    {"core", {3, 3}},       {"assets", {4, 4}},     {"cards", {5, 5}},
    {"account", {6, 6}},    {"match", {6, 6}},      {"collection", {6, 6}},
    {"shop", {6, 6}},       {"social", {6, 6}},     {"meta", {6, 6}},
    {"headtohead", {6, 6}}, {"tournament", {6, 6}}, {"shell", {7, 7}},
    {"backend", {8, 3}},  // the game server rests on the core, and only tools and tests know it
    {"app", {9, 7}},
};

}  // namespace

TEST(Layers, NoIncludeLooksUp) {
  constexpr std::string_view include = "#include \"";
  int seen = 0;
  for (const auto& [folder, layer] : layers) {
    if (!std::filesystem::exists(folder)) continue;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
      const auto extension = entry.path().extension();
      if (extension != ".h" && extension != ".cpp") continue;
      std::ifstream file(entry.path());
      std::string line;
      for (int number = 1; std::getline(file, line); ++number) {
        const auto slash = line.find('/');
        if (!line.starts_with(include) || slash == std::string::npos) continue;
        ++seen;
        const std::string target = line.substr(include.size(), slash - include.size());
        const auto included = layers.find(target);
        if (target != folder && (included == layers.end() || included->second.place > layer.reach)) {
          ADD_FAILURE() << entry.path().string() << ":" << number << " may not include " << target << "/";
        }
      }
    }
  }
  EXPECT_GT(seen, 10) << "Run the tests in the source folder.";
}
