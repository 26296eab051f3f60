/*
 * Offers the main menu's setup as two static calls for a scene's context.
 */
#pragma once

class Context;

namespace MainMenu {

struct Bindings {
  static void Perform(Context& context);
  static void NameTypes();
};

}  // namespace MainMenu
