#pragma once

class Context;

namespace VirtualBinder {

// The player's albums, the list of all his cards, and burning. The host binds `Services::IPlugin`.
struct Bindings {
  static void Perform(Context& context);
  static void NameTypes();
};

}  // namespace VirtualBinder
