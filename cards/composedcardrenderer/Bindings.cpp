/*
 * Binds the texture service and the suspender, each as a singleton, so that all card pictures of a
 * context share one of each.
 */
#include "cards/composedcardrenderer/Bindings.h"

#include "cards/composedcardrenderer/services/CardTextureService.h"
#include "cards/composedcardrenderer/services/TextureSuspender.h"
#include "engine/inject/Context.h"

namespace ComposedCardRenderer {

void Bindings::Perform(Context& context) {
  context.injector.Bind<Services::ITextureSuspender>().To<Services::TextureSuspender>().AsSingleton();
  context.injector.Bind<Services::ICardTextureService>().To<Services::CardTextureService>().AsSingleton();
}

}  // namespace ComposedCardRenderer
