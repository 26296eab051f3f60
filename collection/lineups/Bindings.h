#pragma once

class Context;

namespace Lineups {

// The list of the player's line-ups, "ManageLineups", and their editor, "EditOrCreateLineup". The editor also opens by
// itself, when the server hands over a line-up for a cup.
struct Bindings {
  static void Perform(Context& context);
  static void NameTypes();
};

}  // namespace Lineups
