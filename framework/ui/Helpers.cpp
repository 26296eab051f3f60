/*
 * Reads the current touch from the event system, and resizes dialogs one frame after the request.
 */
#include "framework/ui/Helpers.h"

#include "engine/render/Screen.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Object.h"

namespace Qel::UI {

bool InputHelper::IsDragging() { return Runtime::Current().System<EventSystem>().Touch().has_value(); }

Vector2 InputHelper::PointerScreenPoint() {
  // A touch at (0, 0) looks the same as none; `IsDragging` tells them apart.
  return Runtime::Current().System<EventSystem>().Touch().value_or(Vector2{});
}

Vector2 InputHelper::PointerViewportPoint() {
  const Screen& screen = Runtime::Current().System<Screen>();
  // On a screen of 1920 by 1080 the point (960, 540) becomes (0.5, 0.5).
  return PointerScreenPoint() /
         Vector2{static_cast<float>(screen.Width()), static_cast<float>(screen.Height())};
}

namespace {

Routine ResizeLater(Ref<Transform> dialog, float baseHeight, Ref<VerticalLayoutGroup> layout) {
  co_await NextFrame();
  // The routine outlasts the call that started it, so both objects are checked again before use.
  if (!dialog || !layout) co_return;
  float height = baseHeight;
  for (const Object* child : layout->GetObject().Children()) {
    // Sums the shown children only; whatever else takes up height has to be part of `baseHeight`.
    if (child->ActiveSelf()) height += child->transform.Height();
  }
  dialog->SetHeight(height);
}

}  // namespace

void DialogHelper::Resize(Transform& dialog, float baseHeight, VerticalLayoutGroup& layout) {
  layout.Run(ResizeLater(&dialog, baseHeight, &layout));
}

}  // namespace Qel::UI
