#pragma once

class Context;

// Turns what the features raise in `core/tracking/Signals.h` into calls of the analytics client.
namespace Tracking::Trackers::Analytics {

struct Bindings {
  static void Perform(Context& context);           // in every scene
  static void PerformDashboard(Context& context);  // after that, in the scene where the player is known
};

}  // namespace Tracking::Trackers::Analytics
