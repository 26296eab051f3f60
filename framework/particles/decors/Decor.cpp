/*
 * Plays, stops and places a group of particle systems. Building only returns a script of wait,
 * action and wait; the systems are touched when that is played, and not at all if `lifetime` has
 * ended by then. Following is done by copying the target's position in each `Update`.
 */
#include "framework/particles/decors/Decor.h"

#include "framework/queues/Q.h"
#include "framework/ui/ViewHelper.h"

namespace Qel::Particles::Decors {

using Queues::Q;

namespace {

void Mirror(Transform& transform, bool flip) {
  Vector3 scale = transform.LocalScale();
  // Replaces the old value instead of negating it, so the same flip twice changes nothing more.
  scale.x = flip ? -1 : 1;
  transform.SetLocalScale(scale);
}

}  // namespace

Queues::Step Decor::Build() {
  List<int> all;
  for (int i = 0; i < Particles.Count(); ++i) all.Add(i);
  return BuildWithIndexes(std::move(all));
}

Queues::Step Decor::BuildWithIndexes(List<int> indexes) {
  const auto play = [this, indexes = std::move(indexes)] {
    for (const int index : indexes) {
      if (index >= 0 && index < Particles.Count() && Particles[index]) Particles[index]->Play();
    }
  };
  // The times are read here, so later changes of the fields don't reach a step already built.
  return Q::Script(Q::Timeout(Timeout), Q::Delegation(lifetime, play), Q::Timeout(Duration));
}

Queues::Step Decor::BuildOut() {
  const auto stop = [this] {
    for (const auto& particles : Particles) {
      if (particles) particles->Stop();
    }
  };
  return Q::Script(Q::Timeout(OutTimeout), Q::Delegation(lifetime, stop), Q::Timeout(OutDuration));
}

void Decor::Reposition(Transform& newTarget, bool follow) {
  target = &newTarget;
  followTarget = follow;
  GetTransform().SetPosition(newTarget.Position());
}

void Decor::Update() {
  if (followTarget && target) GetTransform().SetPosition(target->Position());
}

void Decor::HorizontalFlip(bool flip) {
  Mirror(GetTransform(), flip);
  for (const auto& particles : Particles) {
    if (particles) Mirror(particles->GetTransform(), flip);
  }
}

void Decor::Acquire() { GetObject().SetActive(true); }
void Decor::Release() { GetObject().SetActive(false); }

}  // namespace Qel::Particles::Decors
