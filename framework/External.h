#pragma once

#include <string>

#include "engine/device/Desktop.h"
#include "engine/runtime/Runtime.h"

namespace Qel {

class External {
 public:
  // Opens an address in the browser, the store or the mail program. Addresses come from servers and pages: only http,
  // https and mailto pass. Where no program opens it, the player is told, unless the caller does something else.
  static void OpenUrl(const std::string& url, const Callback<>& fallback = {}) {
    Runtime::Current().System<Desktop>().OpenAddress(url, fallback);
  }
};

class App {
 public:
  // The address that the app was opened with, empty without one.
  static const std::string& OpenUrl() { return Runtime::Current().System<Desktop>().OpenedAddress(); }
};

}  // namespace Qel
