#pragma once

class Context;

namespace UserInfo {

struct Bindings {
  static void Perform(Context& context);
  static void NameTypes();
};

}  // namespace UserInfo
