/*
 * On waking, restores the usual drag threshold and clears the control to be selected first.
 */
#include "engine/ui/SceneInput.h"

#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"

void SceneInput::Wake() {
  EventSystem& events = GetObject().GetScene().runtime.System<EventSystem>();
  events.dragThreshold = EventSystem::UsualDragThreshold;
  events.firstSelected = nullptr;
}
