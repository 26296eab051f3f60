#pragma once

class Context;

namespace Account {

struct Bindings {
  static void Perform(::Context& context);  // in every scene
  static void NameTypes();
};

}  // namespace Account
