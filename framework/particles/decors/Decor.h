#pragma once

#include "base/Quaternion.h"
#include "base/collections/List.h"
#include "engine/animation/ParticleSystem.h"
#include "engine/templates/Field.h"
#include "framework/pooling/Pool.h"
#include "framework/queues/IQueueable.h"

namespace Qel::Particles::Decors {

// A particle effect that views play as steps of their sequences.
class Decor : public Component, public Pooling::IPoolable {
 public:
  Field<float> Timeout{this, "Timeout", 0};        // seconds before the effect starts
  Field<float> Duration{this, "Duration", 1};      // seconds from there to the end of the step
  Field<float> OutTimeout{this, "OutTimeout", 0};  // seconds before it stops
  Field<float> OutDuration{this, "OutDuration", 0};
  Fields<ParticleSystem> Particles{this, "Particles"};

  Queues::Step Build();
  Queues::Step BuildWithIndexes(List<int> indexes);  // only these; an index without a system is left out
  Queues::Step BuildOut();

  void Reposition(Transform& target, bool followTarget);
  void FollowTarget(bool follow) { followTarget = follow; }
  void SetRotation(const Quaternion& rotation) { GetTransform().SetRotation(rotation); }
  void HorizontalFlip(bool flip);

  void Acquire() override;
  void Release() override;
  void Update() override;

 private:
  Ref<Transform> target;
  bool followTarget = false;
};

}  // namespace Qel::Particles::Decors
