/*
 * Picks the cursor from the control under the pointer, with the arrow where there is none.
 */
#include "engine/ui/Cursor.h"

#include "engine/render/Camera.h"
#include "engine/render/Label.h"
#include "engine/scene/Object.h"
#include "engine/ui/InputField.h"
#include "engine/ui/KeyMarks.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/Reach.h"

Cursor CursorFor(const PointerEvent& pointer) {
  Object* const control = ControlAt(pointer.hit.Get());
  if (!control || control->Get<MissingButton>()) return Cursor::Arrow;
  if (control->Get<InputField>()) return Cursor::Text;
  auto* const label = control->Get<Label>();
  const bool isBesideLinks =
      label && !label->Links().empty() && !label->FindLink(pointer.position, pointer.enterCamera.Get());
  // A label that has links gets the hand only over one of them; other controls get it all over.
  return isBesideLinks ? Cursor::Arrow : Cursor::Hand;
}
