#pragma once

#include <functional>
#include <memory>
#include <string>

#include "base/Lifetime.h"
#include "engine/render/Texture.h"

namespace Assets::Services {

// Pictures that servers name by their addresses.
class ITextureManager {
 public:
  virtual ~ITextureManager() = default;
  virtual void CleanUpCache() = 0;  // deletes copies that are too old
  // Without an address, and when the picture can't be had, `done` is never called.
  virtual void GetRemoteTexture(const std::string& url, Lifetime& lifetime,
                                std::function<void(std::shared_ptr<Texture>)> done) = 0;
  virtual void Clear() = 0;  // deletes all copies
};

}  // namespace Assets::Services
