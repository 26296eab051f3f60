#pragma once

namespace UserSurvey::Services {

class IPlugin {
 public:
  virtual ~IPlugin() = default;
  virtual bool HasSurvey() const = 0;  // whether the game knows a page to open
  virtual void OpenSurvey() = 0;
};

}  // namespace UserSurvey::Services
