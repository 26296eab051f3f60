/*
 * Declares the two entry points of the friends module, with Context only forward-declared so that
 * including this stays cheap.
 */
#pragma once

class Context;

namespace Friends {

struct Bindings {
  static void Perform(Context& context);
  static void NameTypes();
};

}  // namespace Friends
