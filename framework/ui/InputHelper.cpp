/*
 * Asks the pointer system for the current touch on each call and stores nothing; a touch at (0, 0)
 * differs from none only in IsDragging.
 */
#include "framework/ui/InputHelper.h"

#include "engine/render/Screen.h"
#include "engine/runtime/Runtime.h"
#include "engine/ui/Pointer.h"

namespace Qel::UI {

bool InputHelper::IsDragging() { return Runtime::Current().System<Pointer>().Touch().has_value(); }

Vector2 InputHelper::PointerScreenPoint() {
  return Runtime::Current().System<Pointer>().Touch().value_or(Vector2{});
}

Vector2 InputHelper::PointerViewportPoint() {
  return PointerScreenPoint() / Runtime::Current().System<Screen>().Size();
}

}  // namespace Qel::UI
