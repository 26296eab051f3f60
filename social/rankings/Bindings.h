#pragma once

class Context;

namespace Rankings {

struct Bindings {
  static void Perform(Context& context);
  static void NameTypes();
};

}  // namespace Rankings
