#pragma once

#include <functional>

#include "base/Quaternion.h"
#include "engine/scene/Transform.h"

// Approaches to a target at a fixed speed, for views that tick them once a frame.
namespace Qel::UI::Approaching {

class IUpdater {
 public:
  virtual ~IUpdater() = default;
  virtual bool Tick(float deltaTime) = 0;  // whether it is still on its way
};

class StepBased : public IUpdater {
 public:
  explicit StepBased(float speed) : speed(speed) {}
  bool Tick(float deltaTime) override;
  void Reset(float initial) { step = initial; }
  bool Finished() const { return finished; }

 protected:
  virtual void Update(float step) = 0;
  virtual void Finish() = 0;  // at exactly the target

 private:
  float step = 0;
  const float speed;  // steps in a second
  bool finished = false;
};

// Moves from the value at construction to the target.
template <class Value>
class Approach : public StepBased {
 protected:
  Approach(std::function<void(const Value&)> set, Value origin, Value target, float speed)
      : StepBased(speed), set(std::move(set)), origin(origin), target(target) {}
  void Update(float step) override;
  void Finish() override { set(target); }

 private:
  const std::function<void(const Value&)> set;
  const Value origin, target;
};

class Position : public Approach<Vector3> {  // in the world
 public:
  Position(Transform& transform, Vector3 target, float speed)
      : Approach(std::bind_front(&Transform::SetPosition, Ref(&transform)), transform.Position(), target,
                 speed) {}
};

class Rotation : public Approach<Quaternion> {  // in the world
 public:
  Rotation(Transform& transform, Quaternion target, float speed)
      : Approach(std::bind_front(&Transform::SetRotation, Ref(&transform)), transform.Rotation(), target,
                 speed) {}
};

class Scale : public Approach<Vector3> {
 public:
  Scale(Transform& transform, Vector3 target, float speed)
      : Approach(std::bind_front(&Transform::SetLocalScale, Ref(&transform)), transform.LocalScale(), target,
                 speed) {}
};

}  // namespace Qel::UI::Approaching
