#pragma once

#include <typeindex>

#include "assets/models/AssetManifest.h"
#include "assets/services/ICryptoService.h"
#include "assets/services/Slots.h"
#include "assets/services/backends/ILoadHelper.h"
#include "engine/inject/Injected.h"
#include "framework/logging/Logger.h"

namespace Assets::Services {

using LoadedAsset = std::shared_ptr<void>;  // of the type that was asked for

// Takes an asset out of a bundle. An encrypted one is a text asset that holds a bundle of its own.
class BundleLoader : public Injectable {
 public:
  Promise<LoadedAsset> LoadFrom(std::type_index type, const Models::Asset& asset,
                                const Backends::Bundle& bundle);

 private:
  Promise<LoadedAsset> Decrypt(std::type_index type, const std::string& name,
                               const std::shared_ptr<TextAsset>& data);
  Promise<LoadedAsset> Take(std::type_index type, const std::string& name, const Backends::Bundle& bundle,
                            const std::string& failure);

  static constexpr int MaxConcurrentLoadRequests = 2;
  static constexpr const char* MainAsset = "main";
  Injected<ICryptoService> Crypto{this, Kept};
  const Qel::Logging::Logger logger{"BundleLoader"};
  Slots slots{MaxConcurrentLoadRequests};
  Lifetime lifetime;
};

// Makes an asset of a plain file: a `TextAsset`, a `Texture` or a `Sprite`.
class StaticLoader : public Injectable {
 public:
  Promise<LoadedAsset> LoadFrom(std::type_index type, const Models::Asset& asset,
                                const Backends::Bytes& bytes);

 private:
  Promise<LoadedAsset> Convert(std::type_index type, const std::string& name, const Backends::Bytes& bytes);

  Injected<ICryptoService> Crypto{this, Kept};
  const Qel::Logging::Logger logger{"StaticLoader"};
  Lifetime lifetime;
};

}  // namespace Assets::Services
