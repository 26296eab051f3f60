/*
 * Runs the registration of five engine folders once, guarded by a local static.
 */
#include "engine/RegisterTypes.h"

void RegisterEngineTypes() {
  [[maybe_unused]] static const bool once = [] {
    RegisterTemplateTypes();
    RegisterDeviceTypes();
    RegisterRenderTypes();
    RegisterUiTypes();
    RegisterAnimationTypes();
    return true;
  }();
}
