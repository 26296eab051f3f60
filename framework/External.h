#pragma once

#include <string>

#include "engine/device/Desktop.h"
#include "engine/runtime/Runtime.h"

namespace Qel {

class External {
 public:
  // In the browser, store or mail program. Addresses come from servers and pages: only http, https and mailto pass.
  static void OpenUrl(const std::string& url) { Runtime::Current().System<Desktop>().OpenAddress(url); }
};

class App {
 public:
  // The address that the app was opened with, empty without one.
  static const std::string& OpenUrl() { return Runtime::Current().System<Desktop>().OpenedAddress(); }
};

}  // namespace Qel
