#pragma once

class Context;

namespace Shared {

// The widgets with which all screens show cards. The host binds `Services::IPlugin`.
struct Bindings {
  static void Perform(Context& context);
  static void NameTypes();
};

}  // namespace Shared
