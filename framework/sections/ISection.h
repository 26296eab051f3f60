#pragma once

#include <string>

#include "base/Value.h"
#include "framework/queues/IQueueable.h"

namespace Qel::Sections {

// A screen that the switcher can show. It asks for the steps of a whole switch before the first one plays.
class ISection {
 public:
  virtual ~ISection() = default;
  // Loads and builds the screen.
  virtual Queues::Step Prepare(const std::string& name, const Value& data) = 0;
  virtual Queues::Step In() = 0;
  virtual Queues::Step Out() = 0;  // hides the screen and takes it down
  // Whether a screen stands, after `Prepare` and after `In`. Without one the switch ends, and the player goes back.
  virtual bool HasScreen() const { return true; }
};

}  // namespace Qel::Sections
