/*
 * Declares the two static setup steps of the divisions module.
 */
#pragma once

class Context;

namespace Divisions {

struct Bindings {
  static void Perform(Context& context);
  static void NameTypes();
};

}  // namespace Divisions
