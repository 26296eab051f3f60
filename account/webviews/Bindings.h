#pragma once

class Context;

namespace WebViews {

struct Bindings {
  static void Perform(::Context& context);  // every scene
  static void NameTypes();
};

}  // namespace WebViews
