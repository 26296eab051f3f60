#pragma once

#include "framework/queues/Script.h"
#include "framework/queues/Steps.h"

namespace Qel::Queues {

// Builds the sequences of the user interface: screens, popups and animations are trees of small steps.
//
//   Q::Script(Q::Delegation(lifetime, [this] { ui->Title->SetText(""); }),
//             Q::Parallel(Q::Tween(fade), Q::Timeout(0.3f)),
//             Q::Lazy(lifetime, [this] { return NextStep(); }))
//       ->Play(lifetime, [this] { OnShown(); });
//
// A step may outlive the screen that plays it, so every step that calls back takes a lifetime, and counts as
// finished once that has ended. Routines play steps with `Played`, and are steps themselves with `Q::Routine`.
class Q {
 public:
  static auto Base(bool directFinishOnPlay) { return std::make_shared<Queues::Base>(directFinishOnPlay); }
  template <std::convertible_to<Step>... Items>
  static auto Script(Items... items) {
    return std::make_shared<Queues::Script>(List<Step>({std::move(items)...}));
  }
  template <std::convertible_to<Step>... Items>
  static auto Parallel(Items... items) {
    return std::make_shared<Queues::Parallel>(List<Step>({std::move(items)...}));
  }
  static auto Delegation(const Lifetime& lifetime, QueueableDelegate what) {
    return std::make_shared<Queues::Delegation>(lifetime, std::move(what));
  }
  static auto Tween(::Tween tween) { return std::make_shared<TweenStep>(std::move(tween)); }
  static auto Animation(Ref<ClipPlayer> animation) {
    return std::make_shared<QAnimation>(std::move(animation));
  }
  static auto Timeout(float seconds) { return std::make_shared<Queues::Timeout>(seconds); }
  static auto Yielding(Waits::Plain instruction = NextFrame()) {
    return std::make_shared<Queues::Yielding>(instruction);
  }
  static auto Routine(Lifetime& lifetime, std::function<::Routine()> generator) {
    return std::make_shared<RoutineStep>(lifetime, std::move(generator));
  }
  static auto Lazy(Lifetime& lifetime, std::function<Step()> generator) {
    return std::make_shared<Queues::Lazy>(lifetime, std::move(generator));
  }
  static auto Task(Lifetime& lifetime, QueueTask what) {
    return std::make_shared<Queues::Task>(lifetime, std::move(what));
  }
};

}  // namespace Qel::Queues
