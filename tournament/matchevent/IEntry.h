#pragma once

#include "base/signals/Callback.h"

namespace MatchEvent {

class IEntry {
 public:
  virtual ~IEntry() = default;
  virtual void ShowMatchEvent() = 0;  // while one is on offer
};

namespace Services {

class IPlugin {
 public:
  virtual ~IPlugin() = default;
  virtual void OnAppHeaderBack(Callback<> action) = 0;
  virtual void OpenMatchEvent() = 0;
};

}  // namespace Services
}  // namespace MatchEvent
