/*
 * Declares the daily tasks' bindings and the naming of their mapping types.
 */
#pragma once

class Context;

namespace DailyTasks {

struct Bindings {
  static void Perform(Context& context);
  static void NameTypes();
};

}  // namespace DailyTasks
