/*
 * Builds the paths of downloaded and embedded files. Both kinds go by the same file name and
 * differ in the folder alone, so a name can be looked up in either place.
 */
#include "assets/services/AssetLocations.h"

#include <stdexcept>

#include "engine/device/Files.h"
#include "engine/runtime/Runtime.h"
#include "framework/io/Path.h"

namespace Assets::Services {

using Qel::IO::Path;

std::string AssetLocations::LocalFileName(const Models::AssetManifest::Source& source) {
  const std::size_t slash = source.Url.rfind('/');
  // "files/cards.bin" gives "cards.bin". "cards/" has its slash at 5 and a size of 6, so no name
  // is left and it throws.
  if (slash == source.Url.npos || slash + 1 == source.Url.size())
    throw std::invalid_argument("URL must hold a filename: " + source.Url);
  return source.Url.substr(slash + 1);
}

std::string AssetLocations::LocalFolder() const {
  return Path::Combine({Runtime::Current().System<Folders>().Persistent(), "assets"});
}

std::string AssetLocations::EmbedFolder() const {
  return Path::Combine({Runtime::Current().System<Folders>().StreamingAssets(), "assets"});
}

std::string AssetLocations::LocalPath(const Models::AssetManifest::Source& source) const {
  return Path::Combine({LocalFolder(), LocalFileName(source)});
}

std::string AssetLocations::EmbedPath(const Models::AssetManifest::Source& source) const {
  return Path::Combine({EmbedFolder(), LocalFileName(source)});
}

}  // namespace Assets::Services
