#pragma once

#include <string>

#include "assets/models/AssetManifest.h"

namespace Assets::Services {

// Where the files of the manifest are on the device. A file has the last part of its address as its name, so
// new content comes under a new name.
class AssetLocations {
 public:
  // Throws when the address has no such part.
  static std::string LocalFileName(const Models::AssetManifest::Source& source);

  std::string LocalFolder() const;  // downloaded files
  std::string EmbedFolder() const;  // files that came with the program
  std::string LocalPath(const Models::AssetManifest::Source& source) const;
  std::string EmbedPath(const Models::AssetManifest::Source& source) const;
};

}  // namespace Assets::Services
