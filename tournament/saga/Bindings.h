#pragma once

class Context;

// A campaign against fixed opponents, whose levels lie on a map of the world.
namespace Saga {

struct Bindings {
  static void Perform(::Context& context);
  static void NameTypes();
};

}  // namespace Saga
