#pragma once

#include "framework/models/EventModel.h"

namespace Core::Models {

// The time that the server gives for something, in milliseconds.
class Countdown : public Qel::Models::EventModel {
 public:
  int total() const { return Val("total", 0); }
  int left() const { return Val("left", 0); }
  bool paused() const { return Val("paused", false); }
  bool is_relevant() const { return total() > 0; }
};

}  // namespace Core::Models
