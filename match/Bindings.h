#pragma once

class Context;

namespace Match {

// The classic match. Only the server enters it, by announcing a start.
struct Bindings {
  static void Perform(Context& context);
  static void NameTypes();
};

}  // namespace Match
