#pragma once

namespace DailyTasks::Controllers {

class IDailyTasksController {
 public:
  virtual ~IDailyTasksController() = default;
  virtual void RequestState() = 0;
};

}  // namespace DailyTasks::Controllers
