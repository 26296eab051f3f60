/*
 * Offers the calls that wire this module into a context and name its types.
 */
#pragma once

class Context;

namespace WeeklyChallenge {

struct Bindings {
  static void Perform(Context& context);
  static void NameTypes();
};

}  // namespace WeeklyChallenge
