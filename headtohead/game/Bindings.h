/*
 * Declares two setup steps: binding services and commands, and naming types.
 */
#pragma once

class Context;

namespace HeadToHead::Game {

struct Bindings {
  static void Perform(Context& context);
  static void NameTypes();
};

}  // namespace HeadToHead::Game
