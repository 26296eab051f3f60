/*
 * Moves an index between 0 and 1 and derives position and scale from it. Set starts it at 0 going
 * up, Invert sends it back down, and Update applies it until it leaves the range. Position and
 * scale share index, speed and direction.
 */
#include "framework/spare/TransformInterpolation.h"

#include "base/Maths.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"

namespace Qel::Animation {

void TransformInterpolation::Set(Space space, Vector3 start, Vector3 end, float newSpeed) {
  positionLerp = space;
  startPosition = start;
  endPosition = end;
  speed = newSpeed;
  direction = 1;
  index = 0;
}

void TransformInterpolation::Invert(Space space, float newSpeed, bool scaleLerp) {
  positionLerp = space;
  // The way back starts from where the object is now. The index isn't reset; after a finished run
  // it is 1, which matches this end.
  endPosition = space == Space::Global ? GetTransform().Position() : GetTransform().LocalPosition();
  speed = newSpeed;
  direction = -1;
  if (scaleLerp) InvertScaleLerp(newSpeed);
}

// Leaves index and speed alone, so the scaling runs along with a move that has been set.
void TransformInterpolation::AddScaleLerp(Vector3 start, Vector3 end) {
  scales = true;
  startScale = start;
  endScale = end;
}

void TransformInterpolation::SetScaleLerp(Vector3 start, Vector3 end, float newSpeed) {
  AddScaleLerp(start, end);
  speed = newSpeed;
  direction = 1;
  index = 0;
}

void TransformInterpolation::InvertScaleLerp(float newSpeed) {
  scales = true;
  endScale = GetTransform().LocalScale();
  speed = newSpeed;
  direction = -1;
}

void TransformInterpolation::Update() {
  if (positionLerp == Space::None && !scales) return;
  index += GetObject().GetScene().runtime.clock.Delta() * speed * static_cast<float>(direction);
  Transform& transform = GetTransform();
  const Vector3 position = Lerp(startPosition, endPosition, index);
  if (positionLerp == Space::Global) transform.SetPosition(position);
  if (positionLerp == Space::Local) transform.SetLocalPosition(position);
  if (scales) transform.SetLocalScale(Lerp(startScale, endScale, index));
  // Exactly 1 still counts as running; the end comes with the next step beyond it.
  if (index >= 0 && index <= 1) return;
  const auto& callback = index < 0 ? AtCeroCallback : AtOneCallback;
  if (callback) callback();
  positionLerp = Space::None;
  scales = false;
  // An overshoot such as 1.03 becomes 1, where a later Invert begins.
  index = Clamp01(index);
}

}  // namespace Qel::Animation
