#pragma once

#include <memory>
#include <string>

#include "base/Promise.h"
#include "engine/resources/AssetBundle.h"

namespace Assets::Services::Backends {

using Bundle = std::shared_ptr<const AssetBundle>;
using Bytes = std::shared_ptr<const std::string>;

// Reads asset files that are on the device.
class ILoadHelper {
 public:
  virtual ~ILoadHelper() = default;
  virtual Promise<Bundle> LoadBundle(const std::string& path) = 0;
  virtual Promise<Bytes> LoadStatic(const std::string& path) = 0;
  virtual void UnloadBundle(const Bundle& bundle) = 0;  // assets taken out of it live on
};

}  // namespace Assets::Services::Backends
