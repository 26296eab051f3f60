#pragma once

#include <functional>
#include <memory>
#include <string>
#include <typeindex>

#include "base/Promise.h"

namespace Assets::Services {

// The downloadable assets, by the names that the manifest gives them.
//
//   assets->Request<Texture>("hq_cards/17")
//       .Then(lifetime, [this](const std::shared_ptr<Texture>& texture) { Show(texture); });
//
// A file that isn't on the device yet is downloaded first. A failed load is forgotten, so that the next request
// tries again.
class IAssetManager {
 public:
  virtual ~IAssetManager() = default;

  virtual bool IsAvailable(const std::string& assetName) const = 0;  // whether the manifest names it
  virtual void ClearCache() = 0;                                     // whoever holds an asset keeps it
  // Deletes the file that holds an unusable asset, so that the next request downloads it again.
  virtual void Forget(const std::string& assetName) = 0;
  virtual void Reset() = 0;  // clears the cache and deletes all downloaded files

  // `M` is `TextAsset` (also for bytes), `Texture` or `Sprite`; from a bundle any kind of `Resources`.
  template <class M>
  Promise<std::shared_ptr<M>> Request(const std::string& assetName) {
    return Promise<std::shared_ptr<M>>([&](auto resolver) {
      Request(
          typeid(M), assetName,
          [resolver](std::shared_ptr<void> asset) { resolver.Resolve(std::static_pointer_cast<M>(asset)); },
          [resolver](std::exception_ptr error) { resolver.Reject(error); });
    });
  }

 protected:
  // Calls either `done` or `failed`, once.
  virtual void Request(std::type_index type, const std::string& assetName,
                       std::function<void(std::shared_ptr<void>)> done,
                       std::function<void(std::exception_ptr)> failed) = 0;
};

}  // namespace Assets::Services
