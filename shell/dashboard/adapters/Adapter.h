#pragma once

#include "engine/inject/Context.h"

namespace Dashboard::Services {

// Base of the adapters, which implement the interface that a module asks its host for by calling other modules. Each
// stands in its module's row of the dashboard's table.
template <class Interface, class Self>
struct Adapter : Service, Interface {
  static void Perform(::Context& context) {
    context.injector.Bind<Interface>().template To<Self>().AsSingleton();
  }
};

}  // namespace Dashboard::Services
