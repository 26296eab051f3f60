#pragma once

#include "assets/models/AssetManifest.h"
#include "assets/services/backends/ILoadHelper.h"

namespace Assets::Services::Backends {

// One place from which the files of the manifest can be had.
class IAssetBackend {
 public:
  virtual ~IAssetBackend() = default;
  virtual bool IsAvailable(const Models::Source& source) const = 0;
  virtual Promise<Bundle> LoadBundle(const Models::Source& source) = 0;
  virtual Promise<Bytes> LoadStatic(const Models::Source& source) = 0;
};

}  // namespace Assets::Services::Backends
