#pragma once

#include "framework/models/EventModel.h"

namespace Tournament::Models {

// The seconds that a box of the home screen shows, which counts them down.
class BoxCountdownInfo : public Qel::Models::EventModel {
 public:
  int Countdown() const { return Val("Countdown", 0); }
  void SetCountdown(int seconds) {
    if (seconds != Countdown()) Set("Countdown", seconds);
  }
};

}  // namespace Tournament::Models
