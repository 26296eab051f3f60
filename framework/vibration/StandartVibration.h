/*
 * Passes a request to vibrate on to the current runtime's `Desktop` system.
 */
#pragma once

#include "engine/device/Desktop.h"
#include "engine/runtime/Runtime.h"

namespace Qel::Vibration {

class StandartVibration {
 public:
  static void Vibrate() { Runtime::Current().System<Desktop>().Vibrate(); }
};

}  // namespace Qel::Vibration
