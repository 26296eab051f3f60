#pragma once

#include <cstdint>

#include "base/Lifetime.h"
#include "engine/scene/Ref.h"
#include "engine/templates/FieldOwner.h"

class Class;
class Object;
class Routine;
class RoutineHandle;
class Transform;

// A part of an object's behaviour. A subclass overrides the callbacks that it wants; the frame visits only
// classes that override them, so all others cost nothing. An exception in a callback is logged, and the next
// callback is made. Constructors set up nothing outside their object: that is the work of `Wake`.
class Component : public SceneThing, public FieldOwner {
 public:
  // Called once: inside `Object::Add`, also on an inactive object; for a component that came with a template when its
  // object first becomes active. Everything above it, and before it on its object, has woken by then.
  virtual void Wake() {}
  // Called once, between `Wake` and `OnEnable`, only for a component that code adds.
  virtual void OnAdded() {}
  // Called with every change of "active in the hierarchy and enabled", at once.
  virtual void OnEnable() {}
  virtual void OnDisable() {}
  // Called once, before the first `Update`, only while active and enabled.
  virtual void Start() {}
  virtual void Update() {}
  virtual void LateUpdate() {}
  virtual void FixedUpdate() {}
  virtual void OnPause(bool /*paused*/) {}
  // Called once, after a last `OnDisable`, if the component has woken. Everything that is destroyed in the same frame
  // can still be used.
  virtual void OnDestroy() {}

  // Called in the middle of a change to the object's place, size or children: only note the change, and act on it in
  // your own step of the frame. The first two are called again only after the new values have been read.
  virtual void OnMoved() {}            // its placement in the world may differ
  virtual void OnResized() {}          // its rectangle's size may differ
  virtual void OnChildrenChanged() {}  // a child came, went, or changed its sibling index, activity or size

  Object& GetObject() const { return *object; }
  Transform& GetTransform() const;
  const Class& GetClass() const { return *type; }

  bool Enabled() const { return enabled; }
  void SetEnabled(bool value);
  bool IsActiveAndEnabled() const;

  void WakeNow();  // before its object is active; a second call does nothing
  bool IsAwake() const { return awake; }

  // Starts a routine that ends with this component and stands still while its object is inactive. On an
  // inactive object it is refused with an error line.
  RoutineHandle Run(Routine routine);

  void Destroy();  // this component only, at the end of the frame

  // Ends right after `OnDestroy`. Subscriptions, timers and requests of this component take it.
  Lifetime lifetime;

  // Shorthands for the look-ups of its object.
  template <class T>
  T* Get() const;
  template <class T>
  T* GetInParents() const;
  template <class T>
  T* GetInChildren(bool inactiveToo = false) const;

 private:
  friend class Object;
  friend class Scene;
  friend class TemplateCopy;
  void Follow();  // enables or disables it, as its flags now say
  void End();

  Object* object = nullptr;
  const Class* type = nullptr;
  bool enabled = true;
  bool awake = false;
  bool started = false;
  bool running = false;  // between `OnEnable` and `OnDisable`
  bool dying = false;
  bool destroyed = false;   // its callbacks have run
  std::uint8_t listed = 0;  // in which of the scene's lists it stands
};
