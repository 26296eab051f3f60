/*
 * Moves a component through waking, enabling, disabling and ending. `Follow` compares the wanted
 * state with `running` and makes the one callback that closes the gap, so a repeated call does
 * nothing.
 */
#include "engine/scene/Component.h"

#include "base/Log.h"
#include "engine/runtime/Routines.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"

bool Component::IsActiveAndEnabled() const { return enabled && object->ActiveInHierarchy(); }

void Component::SetEnabled(bool value) {
  enabled = value;
  if (awake) Follow();
}

void Component::WakeNow() {
  if (awake || destroyed) return;
  // Set before the callback, so that a nested call from within `Wake` returns at once.
  awake = true;
  Guarded([this] { Wake(); });
}

void Component::Follow() {
  const bool wanted = IsActiveAndEnabled() && !destroyed;
  if (running == wanted) return;
  running = wanted;
  ++object->scene.treeVersion;
  if (!running) {
    Guarded([this] { OnDisable(); });
    return;
  }
  object->scene.Enlist(*this);
  Guarded([this] { OnEnable(); });
}

// Calls `OnDisable` and `OnDestroy`.
void Component::End() {
  if (destroyed) return;
  destroyed = true;
  // `destroyed` is already set, so the wanted state is false and a running component gets its
  // `OnDisable` before `OnDestroy`.
  Follow();
  if (awake) Guarded([this] { OnDestroy(); });
  lifetime.End();
}

void Component::Destroy() {
  if (dying || destroyed) return;
  dying = true;
  object->scene.dyingComponents.push_back(this);
}

RoutineHandle Component::Run(Routine routine) {
  if (object->ActiveInHierarchy()) {
    object->hasRoutines = true;
    return object->scene.runtime.System<Routines>().Start(std::move(routine), lifetime, this);
  }
  Log::Error("A routine can't start on \"" + object->name + "\", which is not active.");
  return {};
}
