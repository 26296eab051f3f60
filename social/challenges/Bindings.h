/*
 * Declares the module's two static setup steps, one given a Context.
 */
#pragma once

class Context;

namespace UserChallenges {

struct Bindings {
  static void Perform(Context& context);
  static void NameTypes();
};

}  // namespace UserChallenges
