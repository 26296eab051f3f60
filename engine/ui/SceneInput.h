#pragma once

#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "engine/ui/EventSystem.h"

// Resets what the last scene may have set in the event system, and notes the focus for the way back to this one.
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
