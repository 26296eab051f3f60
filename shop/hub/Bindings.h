/*
 * Entry points that wire the shop's hub into a context and name its mapping types.
 */
#pragma once

class Context;

namespace Shop {

struct Bindings {
  static void Perform(::Context& context);
  static void NameTypes();
};

}  // namespace Shop
