/*
 * Tells by its name whether a file came with the program, from a set that is filled from the embed
 * folder.
 */
#include "assets/services/PrebundledAssets.h"

#include <filesystem>
#include <set>

#include "assets/services/AssetLocations.h"
#include "engine/device/Files.h"
#include "engine/runtime/Runtime.h"

namespace Assets::Services {

namespace {

// Read once: these files don't change while the program runs.
struct EmbeddedFiles {
  explicit EmbeddedFiles(Runtime&) {
    const std::string folder = AssetLocations().EmbedFolder();
    // Without the folder the set stays empty and `Has` is false for every name.
    if (!Files::Exists(folder)) return;
    // Keeps bare names, since callers ask without a folder.
    for (const std::string& path : Files::List(folder))
      names.insert(std::filesystem::path(path).filename().string());
  }
  std::set<std::string> names;
};

}  // namespace

bool PrebundledAssets::Has(const std::string& fileName) {
  return Runtime::Current().System<EmbeddedFiles>().names.contains(fileName);
}

}  // namespace Assets::Services
