/*
 * Declares the announcements' bindings and the naming of their mapping types.
 */
#pragma once

class Context;

namespace Announcements {

struct Bindings {
  static void Perform(Context& context);
  static void NameTypes();
};

}  // namespace Announcements
