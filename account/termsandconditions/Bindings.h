#pragma once

class Context;

namespace TermsAndConditions {

struct Bindings {
  static void Perform(::Context& context);  // in the scene where players sign in
  static void NameTypes();
};

}  // namespace TermsAndConditions
