#pragma once

#include <string>

#include "base/signals/Signal.h"

namespace Divisions::Views {

// What the player does on the hub, whichever of its parts he touches.
struct HubSignals {
  Signal<> Reset;  // back to his own division
  Signal<> OpenSelection, CloseSelection, OpenRules;
  Signal<std::string> SelectDivision, SelectSeason;  // by uid
  Signal<> FirstPage, PrevPage, NextPage;
};

}  // namespace Divisions::Views
