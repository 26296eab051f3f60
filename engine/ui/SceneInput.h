#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/EventSystem.h"

// What a scene sets on the event system when it begins.
class SceneInput : public Component {
 public:
  int dragThreshold = EventSystem::UsualDragThreshold;
  Ref<Object> firstSelected;

  void Wake() override;
};
