#pragma once

class Context;

namespace ComposedCardRenderer {

// Pictures of cards, for the scenes that show any. The scene binds the assets and the clubs' logos itself.
struct Bindings {
  static void Perform(Context& context);
};

}  // namespace ComposedCardRenderer
