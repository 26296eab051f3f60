#pragma once

#include "base/signals/Signal.h"

namespace DailyTasks {

namespace Models {
class DailyTaskInfo;
}

namespace Controllers {

class IDailyTasksController {
 public:
  virtual ~IDailyTasksController() = default;
  virtual const Models::DailyTaskInfo& DailyTaskInfo() const = 0;  // empty until the first reply
  virtual void RequestState() = 0;
  Signal<> StateChangedSignal;
};

}  // namespace Controllers
}  // namespace DailyTasks
