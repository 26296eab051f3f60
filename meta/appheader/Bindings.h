/*
 * Declares the header's bindings and the naming of its mapping types.
 */
#pragma once

class Context;

namespace AppHeader {

struct Bindings {
  static void Perform(Context& context);
  static void NameTypes();
};

}  // namespace AppHeader
