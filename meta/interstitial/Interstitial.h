#pragma once

class Context;

// After a match, when the server wants it, invites a guest to save his cards.
namespace Interstitial {

struct Bindings {
  static void Perform(::Context& context);
  static void NameTypes();
};

}  // namespace Interstitial
