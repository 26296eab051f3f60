#pragma once

namespace XpProgress::Controllers {

class IXpProgressController {
 public:
  virtual ~IXpProgressController() = default;
  virtual void RequestProgress() = 0;
};

}  // namespace XpProgress::Controllers
