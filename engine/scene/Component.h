#pragma once

#include "base/Lifetime.h"
#include "engine/scene/Ref.h"

class Object;
class Transform;

// A part of an object's behaviour. A subclass overrides the callbacks that it wants; the frame visits only
// classes that override them, so an empty component costs nothing.
class Component : public SceneThing {
 public:
  // Once: inside `Object::Add`, or for a copied template when its object first becomes active.
  virtual void Wake() {}
  // With every change of "active in the hierarchy and enabled".
  virtual void OnEnable() {}
  virtual void OnDisable() {}
  // Once, before the first `Update`, only when active.
  virtual void Start() {}
  virtual void Update() {}
  virtual void LateUpdate() {}
  virtual void FixedUpdate() {}
  virtual void OnPause(bool /*paused*/) {}
  virtual void OnDestroy() {}

  Object& GetObject() const { return *object; }
  Transform& GetTransform() const;

  bool Enabled() const { return enabled; }
  void SetEnabled(bool value);
  bool IsActiveAndEnabled() const;

  // Ends right after `OnDestroy`; subscriptions, timers and routines of this component take it.
  Lifetime lifetime;

  // Shorthands for the same look-ups on the component's object.
  template <class T>
  T* Get() const;
  template <class T>
  T* GetInParents() const;
  template <class T>
  T* GetInChildren(bool inactiveToo = false) const;

 private:
  friend class Object;
  friend class Scene;
  Object* object = nullptr;
  bool enabled = true;
  bool awake = false;
  bool started = false;
  bool running = false;  // between `OnEnable` and `OnDisable`
};
