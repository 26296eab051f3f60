#pragma once

#include "base/signals/Signal.h"

namespace MatchEvent {

class IEntry {
 public:
  virtual ~IEntry() = default;
  virtual void ShowMatchEvent() = 0;
};

namespace Controllers {

// A match that is offered for some time.
class IMatchEventController {
 public:
  virtual ~IMatchEventController() = default;
  virtual void RequestMatchEvent() = 0;
  Signal<> InfoChangeSignal;
  virtual int CountdownSeconds() const = 0;  // to its end, else to the next one; -1 = none
  virtual void SetCountdown(int seconds) = 0;
};

}  // namespace Controllers
}  // namespace MatchEvent
