/*
 * Recognises controls that turn pages by the key marks on them or on their siblings.
 */
#include "engine/ui/KeyMarks.h"

#include <algorithm>

#include "engine/scene/Object.h"

bool IsPageButton(const Object* control) { return control->Get<LeftKey>() || control->Get<RightKey>(); }

bool TurnsPages(const Object& control) {
  return control.Parent() && !control.Get<EscapeKey>() &&
         std::ranges::any_of(control.Parent()->Children(), IsPageButton);
}
