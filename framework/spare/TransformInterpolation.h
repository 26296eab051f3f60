#pragma once

#include <functional>

#include "engine/scene/Component.h"

namespace Qel::Animation {

// Moves and scales its object between two placements, and back.
class TransformInterpolation : public Component {
 public:
  std::function<void()> AtOneCallback, AtCeroCallback;

  void SetGlobalPositionLerp(Vector3 start, Vector3 end, float speed) {
    Set(Space::Global, start, end, speed);
  }
  void SetLocalPositionLerp(Vector3 start, Vector3 end, float speed) { Set(Space::Local, start, end, speed); }
  void InvertGlobalPositionLerp(float speed, bool scaleLerp) { Invert(Space::Global, speed, scaleLerp); }
  void InvertLocalPositionLerp(float speed, bool scaleLerp) { Invert(Space::Local, speed, scaleLerp); }
  void AddScaleLerp(Vector3 startScale, Vector3 endScale);
  void SetScaleLerp(Vector3 startScale, Vector3 endScale, float speed);
  void InvertScaleLerp(float speed);

  void Update() override;

 private:
  enum class Space { None, Global, Local };
  void Set(Space space, Vector3 start, Vector3 end, float speed);
  void Invert(Space space, float speed, bool scaleLerp);

  Vector3 startPosition, endPosition, startScale, endScale;
  float speed = 0;  // of the index, in a second
  Space positionLerp = Space::None;
  bool scales = false;
  int direction = 1;
  float index = 0;
};

}  // namespace Qel::Animation
