/*
 * Loads the card configuration through the asset manager and frees asset memory when the device
 * runs short of it.
 */
#include "shell/services/AssetServices.h"

#include "base/Log.h"
#include "engine/resources/Resources.h"

namespace Services {

void AssetsCardConfigLoader::Load(Lifetime& asker, std::function<void(std::string text)> done,
                                  std::function<void()> failed) {
  if (!AssetManager->IsAvailable(AssetName)) {
    Log::Error("Card config not available: " + std::string(AssetName));
    // A missing asset is reported at once, before Load returns, whereas a failed request reports
    // later.
    return failed();
  }
  AssetManager->Request<TextAsset>(AssetName).Then(
      asker, [done](const std::shared_ptr<TextAsset>& asset) { done(asset->text); },
      [failed](const std::exception& error) {
        Log::Exception(error);
        failed();
      });
}

void Memory::EngineMemoryManager::CleanUp() {
  if (!DeviceService->LowMemory()) return;
  // The cache goes first, because assets it still holds would count as used in the next step.
  AssetManager->ClearCache();
  Resources::Current().UnloadUnused();
}

}  // namespace Services
