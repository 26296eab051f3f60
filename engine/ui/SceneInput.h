#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/EventSystem.h"

// With it a scene begins with the event system's usual settings, whatever the one before has changed.
class SceneInput : public Component {
 public:
  void Wake() override;
};
