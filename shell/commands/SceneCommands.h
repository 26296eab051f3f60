#pragma once

#include "core/tracking/Signals.h"
#include "engine/inject/Command.h"
#include "engine/runtime/CoroutineStarter.h"
#include "engine/runtime/Runtime.h"
#include "framework/sections/ISwitcher.h"

// The last steps of the scenes' start sequences.
namespace Shell {

// Opens the scene's first screen.
template <const char* Section>
class SwitchCommand : public Command {
  void Execute() override { Switcher->To(Section); }
  Injected<Qel::Sections::ISwitcher> Switcher{this};
};

// Tells analytics who is playing, once the scene stands; the first scene also that the program has been launched.
template <bool Launches = false>
class TrackingCommand : public Command {
  void Execute() override { Qel::Async::CoroutineStarter::Instance().Add(Report(lifetime.Watched(), this)); }

  struct Launch {
    explicit Launch(Runtime&) {}
    bool isReported = false;
  };
  static Routine Report(Lifetime::Watch watch, TrackingCommand* self) {
    co_await EndOfFrame();
    if (!watch.Alive()) co_return;
    if (Launches && !std::exchange(Runtime::Current().System<Launch>().isReported, true))
      self->EventSignals->Launch.Dispatch();
    self->EventSignals->UserEventSignal.Dispatch();
  }
  Injected<Tracking::Signals::EventSignals> EventSignals{this};
};

}  // namespace Shell
