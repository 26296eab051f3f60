#pragma once

#include <memory>

#include "assets/models/AssetManifest.h"
#include "base/Promise.h"

namespace Assets::Services {

class IManifestManager {
 public:
  virtual ~IManifestManager() = default;
  virtual std::shared_ptr<const Models::AssetManifest> Manifest() const = 0;  // the latest, or none yet
  // Fetches a new manifest. When that fails, the present one stays.
  virtual Promise<> Load() = 0;
};

}  // namespace Assets::Services
