#pragma once

#include "engine/inject/Context.h"

namespace Dashboard::Services {

// Gives a module what it asks of its host, by handing each operation to whoever really does it. It stands in the
// module's row of the dashboard's table.
template <class Interface, class Self>
struct Adapter : Service, Interface {
  static void Perform(::Context& context) {
    context.injector.Bind<Interface>().template To<Self>().AsSingleton();
  }
};

}  // namespace Dashboard::Services
