#pragma once

class Context;

// Knock-out cups: their lobbies, the screen of a running one, and the reminders. The server runs them, and their
// matches are ordinary ones.
namespace Tournament {

struct Bindings {
  static void Perform(::Context& context);
  static void NameTypes();
};

}  // namespace Tournament
