// Packs resource files into an asset bundle: pack BUNDLE FILE …
#include <exception>
#include <filesystem>
#include <iostream>

#include "engine/device/Files.h"
#include "engine/resources/AssetBundle.h"

int main(int count, char** arguments) try {
  if (count < 3) throw std::invalid_argument("pack BUNDLE FILE …");
  Dictionary<std::string, std::string> files;
  // All files are read before the bundle is written, so a missing one leaves an older bundle as it
  // was.
  for (int i = 2; i < count; ++i) {
    const auto content = Files::Read(arguments[i]);
    if (!content) throw std::invalid_argument(std::string("There is no file ") + arguments[i]);
    // The key is the bare file name: art/card.png becomes card.png, so files from different
    // folders need different names.
    files.Add(std::filesystem::path(arguments[i]).filename().string(), *content);
  }
  Files::Write(arguments[1], AssetBundle::Pack(files));
  return 0;
} catch (const std::exception& error) {
  std::cerr << error.what() << "\n";
  return 1;
}
