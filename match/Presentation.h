#pragma once

class Context;

namespace Match {

// The module's bindings for what the player reads: texts, dialogs, chat and the result.
struct Presentation {
  static void Perform(Context& context);
  static void NameTypes();
};

}  // namespace Match
