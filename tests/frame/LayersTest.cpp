/*
 * Reads the layers from CMakeLists.txt, then goes through the .h and .cpp files of their folders
 * and fails for each quoted include whose first folder is out of reach. ReadLayers gives the
 * reachable folders for each folder, and the test only looks them up. Both use relative paths, so
 * the source folder has to be the working directory.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <set>
#include <sstream>
#include <string>
#include <string_view>

namespace {

// What each folder may include, as the build links the layers: the folders of its own layer, and all that the layers
// named behind it may include.
std::map<std::string, std::set<std::string>> ReadLayers() {
  std::map<std::string, std::set<std::string>> layers, folders;
  std::ifstream build("CMakeLists.txt");
  for (std::string line; std::getline(build, line);) {
    constexpr std::string_view call = "add_layer(";
    // A call is seen only if it begins its line, and is read up to the bracket on that line.
    if (!line.starts_with(call)) continue;
    std::istringstream words(line.substr(call.size(), line.find(')') - call.size()));
    std::string name, word;
    words >> name;
    // A layer must stand below those it names, as an unknown name adds nothing. Their sets are
    // copied because merge takes elements out of its source.
    std::set<std::string> own, reach;
    while (words >> word && word != "FOLDERS") reach.merge(std::set(layers[word]));
    while (words >> word) own.insert(word);
    // Without FOLDERS the layer has one folder, named like itself.
    if (own.empty()) own.insert(name);
    reach.insert(own.begin(), own.end());
    for (const std::string& folder : own) folders[folder] = reach;
    layers[name] = std::move(reach);
  }
  return folders;
}

}  // namespace

TEST(Layers, NoIncludeLooksUp) {
  constexpr std::string_view include = "#include \"";
  int seen = 0;
  for (const auto& [folder, reach] : ReadLayers()) {
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
      const auto extension = entry.path().extension();
      if (extension != ".h" && extension != ".cpp") continue;
      std::ifstream file(entry.path());
      std::string line;
      for (int number = 1; std::getline(file, line); ++number) {
        // An include without a slash names no folder and is passed over.
        const auto slash = line.find('/');
        if (!line.starts_with(include) || slash == std::string::npos) continue;
        ++seen;
        const std::string target = line.substr(include.size(), slash - include.size());
        if (!reach.contains(target)) {
          ADD_FAILURE() << entry.path().string() << ":" << number << " may not include " << target << "/";
        }
      }
    }
  }
  EXPECT_GT(seen, 10) << "Run the tests in the source folder.";
}
