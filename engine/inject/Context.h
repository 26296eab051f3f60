#pragma once

#include <memory>

#include "engine/inject/CommandBinder.h"
#include "engine/inject/EventDispatcher.h"
#include "engine/inject/Injector.h"
#include "engine/mediation/MediationBinder.h"
#include "engine/scene/Scene.h"

// The services of one scene, and what binds events to commands and views to mediators. Everything in it can
// also be injected: `Injected<Injector>`, `Injected<EventDispatcher>`, `Injected<Lifetime>`, ...
class Context {
 public:
  Context();
  virtual ~Context();
  Context(const Context&) = delete;
  Context& operator=(const Context&) = delete;

  static Context* Current();  // of the running scene, or none

  Lifetime lifetime;
  Injector injector;
  CommandBinder commands{injector};
  EventDispatcher dispatcher{&commands};
  MediationBinder mediation;

  void Start();  // maps the bindings, then dispatches `ContextEvent::Start`
  void End();    // ends its lifetime, then the services and the injected fields

 protected:
  virtual void MapBindings() = 0;

 private:
  friend class Qel::Mediation::View;
  void Register(Qel::Mediation::View& view);
  void SetUp(Qel::Mediation::View& view);
  void AddMediators(Qel::Mediation::View& view);
};

// The component on a scene's root object that makes and starts the scene's context, which ends with the
// scene, after all its objects.
template <std::derived_from<Context> C>
class ContextRoot : public Component {
 public:
  void Wake() override {
    auto context = std::make_shared<C>();
    GetObject().GetScene().SceneLifetime().OnEnd([context] { context->End(); });
    context->Start();
  }
};
