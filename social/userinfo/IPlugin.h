#pragma once

#include "base/signals/Callback.h"

namespace UserInfo::Services {

class IPlugin {
 public:
  virtual ~IPlugin() = default;
  virtual void OnAppHeaderBack(Callback<> action) = 0;  // until the screen is left
};

}  // namespace UserInfo::Services
