#pragma once

class Context;

// The ways into an ordinary match: a lobby that finds an opponent, or a computer opponent of the player's choice.
namespace Lobbies {

struct Bindings {
  static void Perform(::Context& context);
  static void NameTypes();
};

}  // namespace Lobbies
