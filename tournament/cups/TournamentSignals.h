#pragma once

#include <string>

#include "base/signals/Signal.h"

namespace Tournament {

// What the buttons of rows and parts ask of the screen or menu that holds them. The text is a cup's uid.
struct TournamentSignals {
  Signal<std::string> RemindCupSignal, JoinCupSignal;
  Signal<std::string> RemoveCupFromReminderSignal, JoinCupFromReminderSignal;
  Signal<> LeaveCupSignal;
};

}  // namespace Tournament
