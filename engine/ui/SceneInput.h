#pragma once

#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "engine/ui/EventSystem.h"

// Resets the settings of the event system when its scene begins, because the last scene may have changed them. When the
// scene ends, its screen is left.
class SceneInput : public Component {
 public:
  void Wake() override {
    Events().dragThreshold = EventSystem::UsualDragThreshold;
    Events().firstSelected = nullptr;
  }
  void OnDestroy() override { Events().LeaveScreen(); }

 private:
  EventSystem& Events() { return GetObject().GetScene().runtime.System<EventSystem>(); }
};
