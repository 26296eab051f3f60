#include "engine/ui/Clip.h"

#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "engine/ui/DrawOrder.h"

bool Clip::Contains(Vector3 worldPoint) const {
  const Transform& transform = GetTransform();
  return transform.LocalRect().Contains(Vector2(transform.ToLocal(worldPoint))) &&
         (!above || above->Contains(worldPoint));
}

void Clip::OnMoved() { GetObject().GetScene().runtime.System<DrawOrder>().NoteClip(); }
void Clip::OnResized() { GetObject().GetScene().runtime.System<DrawOrder>().NoteClip(); }
