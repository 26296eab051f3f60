/*
 * Stamps an object with the time at which it was enabled or renewed, and guards what belongs to it
 * until `Seconds` have passed.
 */
#include "engine/ui/Uninvited.h"

#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"

void Uninvited::OnEnable() { since = GetObject().GetScene().runtime.clock.ExactUnscaledTime(); }

void Uninvited::Renew(Object& object) {
  // Restarts the time of the one already there instead of adding a second.
  if (auto* known = object.Get<Uninvited>())
    known->OnEnable();
  else
    object.Add<Uninvited>();
}

bool Uninvited::Guards(const Object* object) {
  const auto* guest = object ? object->GetInParents<Uninvited>() : nullptr;
  return guest && guest->IsTooNew();
}

bool Uninvited::IsTooNew() const {
  return IsActiveAndEnabled() && GetObject().GetScene().runtime.clock.ExactUnscaledTime() - since < Seconds;
}
