#pragma once

#include "engine/render/Sprite.h"
#include "engine/runtime/CoroutineStarter.h"
#include "engine/runtime/Routine.h"
#include "engine/templates/Field.h"
#include "engine/ui/Image.h"

namespace Assets::Scripts::Behaviours {

// Shows sprites in turn on the image of its object, also while the object is inactive, until either is destroyed.
class SpriteAnimation : public Component {
 public:
  Field<float> TimeoutInSeconds{this, "TimeoutInSeconds", 1};
  Fields<Sprite> OrderedSprites{this, "OrderedSprites", Optional};

  void Wake() override { baseImage = Get<Image>(); }
  void Start() override { Qel::Async::CoroutineStarter::Instance().Add(Animate(this)); }

 private:
  static Routine Animate(Ref<SpriteAnimation> self) {
    while (self && self->baseImage && self->OrderedSprites.Count() > 0) {
      self->current = (self->current + 1) % self->OrderedSprites.Count();
      self->baseImage->SetSprite(self->OrderedSprites[self->current]);
      co_await Seconds(self->TimeoutInSeconds);
    }
  }
  Ref<Image> baseImage;
  int current = 0;  // the image itself begins with the first
};

}  // namespace Assets::Scripts::Behaviours
