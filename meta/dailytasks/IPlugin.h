#pragma once

namespace DailyTasks::Services {

// The places to which a task's link can lead.
class IPlugin {
 public:
  virtual ~IPlugin() = default;
  virtual void OpenRevealDateOfBirth() = 0;
  virtual void OpenSurvey() = 0;
  virtual void OpenRevealFavouriteClub() = 0;
};

}  // namespace DailyTasks::Services
