#pragma once

class Context;

namespace TermsAndConditions {

struct Bindings {
  static void Perform(::Context& context);  // the scene in which players sign in
  static void NameTypes();
};

}  // namespace TermsAndConditions
