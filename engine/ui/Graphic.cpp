/*
 * Passes what changes in a graphic on to the drawing order and the layouts, with pending changes
 * collected as bits.
 */
#include "engine/ui/Graphic.h"

#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "engine/ui/DrawOrder.h"
#include "engine/ui/Layout.h"

void Graphic::SetCatchesHits(bool value) {
  catchesHits = value;
  GetObject().GetScene().runtime.System<DrawOrder>().NoteHits();
}

void Graphic::MarkNaturalSizeChanged() { Layout::MarkFor(GetObject()); }

void Graphic::Renew(const Object& object) {
  for (Graphic* graphic : object.GetAllInChildren<Graphic>())
    graphic->seenSince = object.GetScene().runtime.clock.UnscaledTime();
}

void Graphic::Note(std::uint8_t change) {
  // Reports only new bits: after `Shape` (1), `Position` (2) makes 3 and is passed on with
  // `isFirst` false, while another `Shape` does nothing.
  if ((changes | change) == changes) return;
  const bool isFirst = !changes;
  changes |= change;
  GetObject().GetScene().runtime.System<DrawOrder>().Note(*this, isFirst);
}
