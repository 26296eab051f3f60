/*
 * Splits one string into files and joins files into one. `Pack` writes the mark, a line of sizes
 * and the contents; the constructor reads them back in that order and copies out each file, and
 * `Find` offers those copies under the extensions of a kind. No offsets are stored, so contents
 * must follow in the order in which the sizes are iterated.
 */
#include "engine/resources/AssetBundle.h"

#include <stdexcept>

#include "base/Json.h"

namespace {

constexpr std::string_view Mark = "bundle 1\n";

}  // namespace

AssetBundle::AssetBundle(std::string name, std::string bytes) : name(std::move(name)) {
  const auto fail = [this](const char* what) {
    throw std::runtime_error("Bundle " + this->name + " " + what);
  };
  std::string_view rest = bytes;
  if (!rest.starts_with(Mark)) fail("has no bundle's mark.");
  rest.remove_prefix(Mark.size());
  const std::size_t line = rest.find('\n');
  if (line == rest.npos) fail("ends within its list of files.");
  const Value sizes = Json::Parse(rest.substr(0, line));
  rest.remove_prefix(line + 1);
  for (const auto& [file, size] : sizes.As<ValueDictionary>()) {
    // A negative size counts as 0. With sizes 3 and 2 the files take bytes 0 to 2 and 3 to 4 of
    // what follows the list.
    const auto length = static_cast<std::size_t>(std::max(0, size.As<int>()));
    // Must come before `substr`, which would silently shorten the last file.
    if (length > rest.size()) fail("is cut off.");
    files[file] = std::make_shared<const std::string>(rest.substr(0, length));
    rest.remove_prefix(length);
  }
  if (!rest.empty()) fail("is longer than its files.");
}

std::string AssetBundle::Pack(const Dictionary<std::string, std::string>& files) {
  ValueDictionary sizes;
  for (const auto& [file, content] : files) sizes[file] = static_cast<int>(content.size());
  std::string bundle = std::string(Mark) + Json::Write(sizes) + "\n";
  for (const auto& [file, content] : files) bundle += content;
  return bundle;
}

std::optional<Resources::File> AssetBundle::Find(std::type_index kind, std::string_view asset) const {
  for (const std::string& extension : Resources::ExtensionsOf(kind)) {
    const std::string file = std::string(asset) + extension;
    if (const auto* content = files.Find(file)) {
      return Resources::File{std::string(asset), name + ":" + file, *content};
    }
  }
  return std::nullopt;
}
