/*
 * Stores the poses that differ from the default and joins those along the chain of parents into
 * one matrix.
 */
#include "engine/render/Pose.h"

#include "engine/scene/Object.h"
#include "engine/ui/Graphic.h"

void Poses::Set(const Object& object, const Pose& pose) {
  const auto found = poses.find(&object);
  if (pose == (found == poses.end() ? Pose{} : found->second)) return;
  // An object without an entry counts as having the default pose and has returned above, so
  // `found` is a real entry here.
  if (pose == Pose{}) {
    poses.erase(found);
  } else {
    poses[&object] = pose;
  }
  for (Graphic* graphic : object.GetAllInChildren<Graphic>()) graphic->OnMoved();
}

bool Poses::Find(const Object& object, Matrix& matrix) const {
  if (poses.empty()) return false;
  bool any = false;
  matrix = {};
  for (const Object* at = &object; at; at = at->Parent()) {
    const auto found = poses.find(at);
    if (found == poses.end()) continue;
    const Pose& pose = found->second;
    const Vector2 middle = at->transform.LocalRect().Centre();
    const Matrix posed = Matrix::Compose(middle + pose.shift, Quaternion::About({0, 0, 1}, pose.turn),
                                         {pose.scale, pose.scale, 1});
    const Matrix back = Matrix::Compose(-middle, {}, {1, 1, 1});
    // Read from the right: poses further down come first, then this one in the object's own units.
    // With the centre at (50, 20) and scale 2, (60, 20) becomes (10, 0), (20, 0) and at last (70,
    // 20).
    matrix = at->transform.LocalToWorld() * posed * back * at->transform.WorldToLocal() * matrix;
    any = true;
  }
  return any;
}
