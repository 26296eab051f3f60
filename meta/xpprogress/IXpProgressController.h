#pragma once

#include "meta/xpprogress/XpProgressInfo.h"

namespace XpProgress::Controllers {

// The own player's progress in the game mode that he is in.
class IXpProgressController {
 public:
  virtual ~IXpProgressController() = default;
  virtual XpProgressInfo& Info() = 0;  // stays the same object, empty until the first answer
  virtual void RequestProgress() = 0;
};

}  // namespace XpProgress::Controllers
