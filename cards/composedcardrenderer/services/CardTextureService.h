#pragma once

#include "assets/services/IAssetManager.h"
#include "cards/composedcardrenderer/services/ICardTextureService.h"
#include "cards/composedcardrenderer/views/CardRenderer.h"
#include "engine/inject/Injected.h"

namespace ComposedCardRenderer::Services {

class CardTextureService : public Service, public ICardTextureService {
 public:
  void PostConstruct() override;
  Promise<std::shared_ptr<Texture>> Request(const Core::Models::CardRenderInfo& info,
                                            IRenderIdentifier& asker, bool forceOriginal) override;
  void ReleaseRenderTexture(IRenderIdentifier& asker) override;

 private:
  std::shared_ptr<Texture> Finish(Core::Models::CardRenderInfo info, std::shared_ptr<Texture> picture,
                                  const Ref<IRenderIdentifier>& asker, const std::string& requestedKey,
                                  bool forceOriginal);

  Injected<Assets::Services::IAssetManager> Assets{this};
  Ref<Views::CardRenderer> cardRenderer;
  const std::shared_ptr<Texture> fallBackTexture = std::make_shared<Texture>("no picture", Pixels{1, 1, {0}});
};

}  // namespace ComposedCardRenderer::Services
