#pragma once

class Context;

// After each sign-in the web server is told where this device's push notifications go.
namespace Push {

namespace Controllers {

// Neither method throws: a failure of the phone must not keep anybody from playing.
class INotificationController {
 public:
  virtual ~INotificationController() = default;
  virtual void RegisterDeviceToken() = 0;
  virtual void ClearAll() = 0;
};

}  // namespace Controllers

struct Bindings {
  static void Perform(::Context& context);
};

}  // namespace Push
