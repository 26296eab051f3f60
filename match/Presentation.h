#pragma once

class Context;

namespace Match {

// The part of the module's bindings that tells the player what has happened: texts, dialogs, chat and the result.
struct Presentation {
  static void Perform(Context& context);
  static void NameTypes();
};

}  // namespace Match
