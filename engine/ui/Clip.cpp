/*
 * Tests a ray against nested clips and tells the draw order when one moves or is resized.
 */
#include "engine/ui/Clip.h"

#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/DrawOrder.h"

bool Clip::Contains(const Ray& ray) const {
  const Transform& transform = GetTransform();
  const auto point = ray.Meet(transform);
  // The chain is followed upwards until one rectangle is missed.
  return point && transform.LocalRect().Contains(*point) && (!above || above->Contains(ray));
}

void Clip::OnMoved() { GetObject().GetScene().runtime.System<DrawOrder>().NoteClip(); }
void Clip::OnResized() { GetObject().GetScene().runtime.System<DrawOrder>().NoteClip(); }
