/*
 * Interpolates position, scale or both with one shared index that runs from 0 to 1 and back. A Set
 * method gives both ends and starts forwards; an Invert method keeps the start, takes the present
 * state as the end and runs backwards. Update does the work in each frame and does nothing while
 * neither is active.
 */
#pragma once

#include <functional>

#include "base/Maths.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"

namespace Qel::Animation {

// Moves and scales its object between two placements, and back.
class TransformInterpolation : public Component {
 public:
  // Called when a run ends, at index 1 or at 0. They stay set, so later runs call them too.
  std::function<void()> AtOneCallback, AtCeroCallback;

  void SetGlobalPositionLerp(Vector3 start, Vector3 end, float speed) {
    Set(Space::Global, start, end, speed);
  }
  void SetLocalPositionLerp(Vector3 start, Vector3 end, float speed) { Set(Space::Local, start, end, speed); }
  void InvertGlobalPositionLerp(float speed, bool scaleLerp) { Invert(Space::Global, speed, scaleLerp); }
  void InvertLocalPositionLerp(float speed, bool scaleLerp) { Invert(Space::Local, speed, scaleLerp); }
  // Joins a move set with its own method, which supplies the speed and the index.
  void AddScaleLerp(Vector3 start, Vector3 end) {
    scales = true;
    startScale = start;
    endScale = end;
  }
  // For scaling alone: it restarts the shared index, and so would also restart a move under way.
  void SetScaleLerp(Vector3 start, Vector3 end, float newSpeed) {
    AddScaleLerp(start, end);
    speed = newSpeed;
    direction = 1;
    index = 0;
  }
  void InvertScaleLerp(float newSpeed) {
    scales = true;
    // startScale stays from the earlier call, as the target of the way back.
    endScale = GetTransform().LocalScale();
    speed = newSpeed;
    direction = -1;
  }

  void Update() override {
    if (positionLerp == Space::None && !scales) return;
    // With speed 0.5 and a frame of 0.1 seconds the index moves by 0.05, so a full run takes two
    // seconds whatever the distance.
    index += GetObject().GetScene().runtime.clock.Delta() * speed * static_cast<float>(direction);
    Transform& transform = GetTransform();
    const Vector3 position = Lerp(startPosition, endPosition, index);
    // With Space::None neither position line applies, and a pure scaling leaves the object where
    // it is.
    if (positionLerp == Space::Global) transform.SetPosition(position);
    if (positionLerp == Space::Local) transform.SetLocalPosition(position);
    if (scales) transform.SetLocalScale(Lerp(startScale, endScale, index));
    if (index >= 0 && index <= 1) return;
    const auto& callback = index < 0 ? AtCeroCallback : AtOneCallback;
    if (callback) callback();
    positionLerp = Space::None;
    scales = false;
    index = Clamp01(index);
  }

 private:
  enum class Space { None, Global, Local };
  void Set(Space space, Vector3 start, Vector3 end, float newSpeed) {
    positionLerp = space;
    startPosition = start;
    endPosition = end;
    speed = newSpeed;
    direction = 1;
    index = 0;
  }
  void Invert(Space space, float newSpeed, bool scaleLerp) {
    positionLerp = space;
    endPosition = space == Space::Global ? GetTransform().Position() : GetTransform().LocalPosition();
    speed = newSpeed;
    direction = -1;
    // Reads the scale for itself; speed and direction come out the same as above.
    if (scaleLerp) InvertScaleLerp(newSpeed);
  }

  Vector3 startPosition, endPosition, startScale, endScale;
  float speed = 0;  // of the index, in a second
  Space positionLerp = Space::None;
  bool scales = false;
  // 1 towards the end, -1 towards the start.
  int direction = 1;
  float index = 0;
};

}  // namespace Qel::Animation
