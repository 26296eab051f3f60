#pragma once

#include <vector>

#include "engine/inject/EventDispatcher.h"
#include "engine/inject/Injected.h"
#include "engine/scene/Component.h"

class Context;

namespace Qel::Mediation {

class Mediator;

// A component that holds the elements of a screen or widget and raises signals. The context of its scene
// fills its fields, sets it up and gives it the mediators that are bound to its class.
//
// When code adds a view to an object, all of that has happened before `Object::Add` returns, and the views
// that came with the template at or below the object have been set up before it. Other views of a template
// follow at their `Start`. Without a context a view stays uninjected.
class View : public Component, public Injectable {
 public:
  bool IsDestroyed = false;  // true before `OnRemove` of its mediators runs

  // Overrides call these.
  void OnAdded() override;
  void Start() override;
  void OnDestroy() override;

 private:
  friend class ::Context;
  bool added = false;       // by code, not with a template
  bool registered = false;  // its set-up has begun
  bool ready = false;       // its set-up has succeeded
  std::vector<Mediator*> mediators;
};

// A component on a view's object that connects the view with services and models. It reaches the view through an
// injected field of the view's class or of an interface of it: `Injected<LoginView> View{this};`
class Mediator : public Component, public Injectable {
 public:
  virtual void OnRegister() {}  // the fields are filled
  virtual void OnRemove() {}    // the view is going, its object is still there
};

// A mediator that can send events to the context's listeners.
class EventMediator : public Mediator {
 protected:
  Injected<EventDispatcher> dispatcher{this};
};

}  // namespace Qel::Mediation
