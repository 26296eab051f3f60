#pragma once

#include <deque>
#include <map>

#include "assets/services/IAssetManager.h"
#include "cards/composedcardrenderer/services/ICardTextureService.h"
#include "cards/composedcardrenderer/views/CardRenderer.h"
#include "core/localizers/CardLocalizer.h"
#include "engine/inject/Injected.h"
#include "engine/runtime/Routine.h"

namespace ComposedCardRenderer::Services {

class CardTextureService : public Service, public ICardTextureService {
 public:
  void PostConstruct() override;
  Promise<std::shared_ptr<Texture>> Request(const Core::Models::CardRenderInfo& info,
                                            IRenderIdentifier& asker, bool forceOriginal) override;
  void ReleaseRenderTexture(IRenderIdentifier& asker) override;

 private:
  // A request whose photo has come.
  struct Job {
    Core::Models::CardRenderInfo info;
    Ref<IRenderIdentifier> asker;
    std::string key;
    bool isComposed;
    Promise<std::shared_ptr<Texture>>::Resolver resolver;
  };
  void Take(Job job);
  bool Try(const Job& job, int widths);  // false when the job has to wait for another frame
  Routine WorkOff();

  Injected<Assets::Services::IAssetManager> Assets{this};
  Injected<Core::Localizers::ICardLocalizer> Localizer{this};
  Ref<Views::CardRenderer> cardRenderer;
  std::deque<Job> waiting;
  std::map<std::string, std::weak_ptr<Texture>> originals;  // as downloaded, while somebody shows them
  std::uint64_t frame = 0;
  int composedInFrame = 0;  // the sum of the widths of this frame's composed pictures
  const std::shared_ptr<Texture> fallBackTexture = std::make_shared<Texture>("no picture", Pixels{1, 1, {0}});
};

}  // namespace ComposedCardRenderer::Services
