#pragma once

#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "engine/ui/KeyboardFocus.h"
#include "engine/ui/Pointer.h"

// Resets what the last scene may have set for the pointer, and notes the focus for the way back to this scene.
class SceneInput : public Component {
 public:
  void Wake() override { System<Pointer>().dragThreshold = Pointer::UsualDragThreshold; }
  void OnDestroy() override { System<KeyboardFocus>().LeaveScreen(); }

 private:
  template <class T>
  T& System() {
    return GetObject().GetScene().runtime.System<T>();
  }
};
