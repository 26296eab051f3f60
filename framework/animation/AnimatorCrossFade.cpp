#include "framework/animation/AnimatorCrossFade.h"

#include "engine/runtime/CoroutineStarter.h"

namespace Qel::Animation {

void AnimatorCrossFade::Execute() {
  if (!IsAtWork()) return Finished();
  animator->CrossFade(target, duration, layerIndex, resetAnimation);
  Async::CoroutineStarter::Instance().Add(Watch(Self<AnimatorCrossFade>()));
}

Routine AnimatorCrossFade::Watch(std::shared_ptr<AnimatorCrossFade> self) {
  while (self->IsAtWork() && !self->animator->IsCurrent(self->target, self->layerIndex)) co_await NextFrame();
  while (self->IsAtWork() && self->animator->NormalizedTime(self->layerIndex) < 1) co_await NextFrame();
  self->Finished();
}

}  // namespace Qel::Animation
