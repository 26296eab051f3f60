#include "cards/composedcardrenderer/services/CardTextureService.h"

#include "base/Errors.h"
#include "base/Log.h"
#include "core/config/AppConfig.h"
#include "framework/ui/EngineFactory.h"

namespace ComposedCardRenderer::Services {

using Core::Models::CardRenderInfo;

void CardTextureService::PostConstruct() {
  cardRenderer = &Qel::UI::EngineFactory::Create<Views::CardRenderer>("Card_Renderer");
}

Promise<std::shared_ptr<Texture>> CardTextureService::Request(const CardRenderInfo& info,
                                                              IRenderIdentifier& asker, bool forceOriginal) {
  const std::string key = asker.SliceKey();
  const bool isComposed = !forceOriginal && cardRenderer->HasComposeSetup(info.ComposedSetup);
  const std::string_view folder =
      isComposed ? AppConfig::Assets::EvolutionPrefix : AppConfig::Assets::ClassicPrefix;
  const Ref<IRenderIdentifier> identifier(&asker);
  return Assets->Request<Texture>(std::string(folder) + key)
      .Then(
          lifetime,
          [=, this](const std::shared_ptr<Texture>& picture) {
            return Finish(info, picture, identifier, key, forceOriginal);
          },
          [=, this](const std::exception& error) {
            Log::Error(error.what());
            return Finish(info, fallBackTexture, identifier, key, false);
          });
}

// The asker may have turned to another card while the picture was loading.
std::shared_ptr<Texture> CardTextureService::Finish(CardRenderInfo info, std::shared_ptr<Texture> picture,
                                                    const Ref<IRenderIdentifier>& asker,
                                                    const std::string& requestedKey, bool forceOriginal) {
  if (!asker || asker->IsDestroyed()) throw InvalidOperationError("Identifier Is Destroyed: " + requestedKey);
  const std::string key = asker->SliceKey();
  if (key.empty()) throw InvalidOperationError("Slice is Empty: " + key);
  if (key != requestedKey) throw InvalidOperationError("Slice Changed: " + key);
  if (forceOriginal || !cardRenderer->HasComposeSetup(info.ComposedSetup)) return picture;
  info.Texture = std::move(picture);
  return cardRenderer->DoRenderTexture(info, *asker);
}

void CardTextureService::ReleaseRenderTexture(IRenderIdentifier& asker) {
  if (cardRenderer && !asker.SliceKey().empty()) cardRenderer->ReleaseRenderTexture(asker);
}

}  // namespace ComposedCardRenderer::Services
