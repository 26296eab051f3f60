#pragma once

class Context;

namespace Profile {

struct Bindings {
  static void Perform(::Context& context);  // where players sign in, and where they can ask for another name
  static void NameTypes();
};

}  // namespace Profile
