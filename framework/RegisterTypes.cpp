#include "framework/RegisterTypes.h"

void RegisterFrameworkTypes() {
  [[maybe_unused]] static const bool once = [] {
    RegisterI18nTypes();
    RegisterEffectTypes();
    return true;
  }();
}
