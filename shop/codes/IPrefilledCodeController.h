#pragma once

#include <string>

#include "base/signals/Signal.h"

namespace Codes::Controllers {

// A code that came with the link that opened the game, or from the boot server.
class IPrefilledCodeController {
 public:
  virtual ~IPrefilledCodeController() = default;
  Signal<> CodeChangeSignal;
  virtual std::string CurrentCode() const = 0;  // empty when there is none, or when it has been tried
};

}  // namespace Codes::Controllers
