/*
 * Small adapters through which the core gets textures, sprites and the card configuration from the
 * asset module, plus the cleaning of memory between screens. The loaders keep no state and pass
 * each request to an injected manager. SectionMemoryCleaner listens to the section switcher and,
 * after a delay, calls the memory manager, which decides whether there is anything to do.
 */
#pragma once

#include "assets/services/IAssetManager.h"
#include "assets/services/ITextureManager.h"
#include "core/services/HostServices.h"
#include "core/services/tools/ICardsConfigLoader.h"
#include "engine/inject/Injected.h"
#include "framework/async/ITiming.h"
#include "framework/hardware/IDeviceService.h"
#include "framework/sections/ISwitcher.h"

// Implements interfaces of the core and the cards with the asset services.
namespace Services {

class AssetTextureLoader : public Service, public Core::Services::ITextureLoader {
 public:
  void GetRemoteTexture(const std::string& url, Lifetime& asker,
                        std::function<void(std::shared_ptr<Texture>)> done) override {
    TextureManager->GetRemoteTexture(url, asker, std::move(done));
  }

 private:
  Injected<Assets::Services::ITextureManager> TextureManager{this};
};

class AssetSpriteLoader : public Service, public Core::Services::ISpriteLoader {
 public:
  Promise<std::shared_ptr<Sprite>> Request(const std::string& assetName) override {
    return AssetManager->Request<Sprite>(assetName);
  }

 private:
  Injected<Assets::Services::IAssetManager> AssetManager{this};
};

class AssetsCardConfigLoader : public Service, public Core::Services::Tools::ICardsConfigLoader {
 public:
  static constexpr const char* AssetName = "config/cards.json";
  // Reports through one of the two callbacks: done with the text of the asset, or failed without a
  // reason, which goes to the log instead. The request is tied to asker's lifetime.
  void Load(Lifetime& asker, std::function<void(std::string text)> done,
            std::function<void()> failed) override;

 private:
  Injected<Assets::Services::IAssetManager> AssetManager{this};
};

namespace Memory {

class IMemoryManager {
 public:
  virtual ~IMemoryManager() = default;
  virtual void CleanUp() = 0;
};

class EngineMemoryManager : public Service, public IMemoryManager {
 public:
  void CleanUp() override;

 private:
  Injected<Qel::Hardware::IDeviceService> DeviceService{this};
  Injected<Assets::Services::IAssetManager> AssetManager{this};
};

}  // namespace Memory

namespace Sections {

// Frees the memory of the last screen shortly after the next one has appeared.
class SectionMemoryCleaner : public Service {
  void PostConstruct() override {
    // Each finished switch starts its own delay of 1.5 seconds: a switch that ends at 10.0 s leads
    // to CleanUp at 11.5 s. With EngineMemoryManager that call returns at once unless the device
    // reports low memory. Listener and delay are both bound to this service's lifetime, since both
    // use its members.
    Switcher->Signals.ToFinish.AddListener(
        lifetime, [this] { Timing->After(lifetime, 1.5f, [this] { MemoryManager->CleanUp(); }); });
  }
  Injected<Memory::IMemoryManager> MemoryManager{this};
  Injected<Qel::Async::ITiming> Timing{this};
  Injected<Qel::Sections::ISwitcher> Switcher{this};
};

}  // namespace Sections
}  // namespace Services
