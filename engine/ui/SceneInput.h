#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/EventSystem.h"

// Resets the settings of the event system when its scene begins, because the last scene may have changed them.
class SceneInput : public Component {
 public:
  void Wake() override;
};
