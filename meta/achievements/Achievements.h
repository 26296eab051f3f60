#pragma once

#include "base/signals/Signal.h"
#include "meta/achievements/Achievement.h"

class Context;

// Shows what the player has earned, each as a popup in its turn.
namespace Achievements {

class IAchievementNotification {
 public:
  virtual ~IAchievementNotification() = default;
  virtual std::shared_ptr<Models::Achievement> ActiveAchievement() const = 0;  // none between popups
  Signal<> ActiveAchievementChangeSignal;
};

struct Bindings {
  static void Perform(::Context& context);
  static void NameTypes();
};

}  // namespace Achievements
