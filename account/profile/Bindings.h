#pragma once

class Context;

namespace Profile {

struct Bindings {
  static void Perform(::Context& context);  // in the scenes where players sign in or ask for another name
  static void NameTypes();
};

}  // namespace Profile
