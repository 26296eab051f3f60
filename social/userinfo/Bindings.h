/*
 * Declares the module's two shared signals and its entry points for binding and naming types.
 */
#pragma once

#include "base/signals/Signal.h"

class Context;

namespace UserInfo {

struct UserInfoSignals {
  Signal<> ShowProfileSignal, EditEmblemSignal;
};

struct Bindings {
  static void Perform(Context& context);
  static void NameTypes();
};

}  // namespace UserInfo
