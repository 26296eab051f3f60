/*
 * Declares the two static calls that bind the news classes in a context and name their mappings.
 */
#pragma once

class Context;

namespace News {

struct Bindings {
  static void Perform(Context& context);
  static void NameTypes();
};

}  // namespace News
