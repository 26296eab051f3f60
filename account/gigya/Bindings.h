#pragma once

class Context;

namespace Gigya {

struct Bindings {
  static void Perform(::Context& context);  // in every scene
  static void NameTypes();
};

}  // namespace Gigya
