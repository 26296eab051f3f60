#pragma once

class Context;

// The match that the server offers for some minutes, for a prize.
namespace MatchEvent {

struct Bindings {
  static void Perform(::Context& context);
  static void NameTypes();
};

}  // namespace MatchEvent
