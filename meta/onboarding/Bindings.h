/*
 * Declares the two static calls that bind the tours' services in a context and name their mapped
 * classes.
 */
#pragma once

class Context;

namespace Onboarding {

struct Bindings {
  static void Perform(Context& context);
  static void NameTypes();
};

}  // namespace Onboarding
