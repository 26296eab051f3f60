/*
 * Runs the loop over the sprites on the shared coroutine starter.
 */
#include "shell/spare/SpriteAnimation.h"

#include "engine/runtime/CoroutineStarter.h"

namespace Assets::Scripts::Behaviours {

void SpriteAnimation::Start() { Qel::Async::CoroutineStarter::Instance().Add(Animate(this)); }

Routine SpriteAnimation::Animate(Ref<SpriteAnimation> self) {
  // Checked again after each wait: a destroyed object or image ends the loop, and an empty list
  // would mean a division by zero.
  while (self && self->baseImage && self->OrderedSprites.Count() > 0) {
    self->current = (self->current + 1) % self->OrderedSprites.Count();
    self->baseImage->SetSprite(self->OrderedSprites[self->current]);
    co_await Seconds(self->TimeoutInSeconds);
  }
}

}  // namespace Assets::Scripts::Behaviours
