#pragma once

#include "base/collections/Dictionary.h"
#include "engine/inject/Injected.h"
#include "framework/suspending/BlockPopupView.h"
#include "framework/suspending/ISuspender.h"

namespace Qel::Suspending {

class Suspender : public Service, public ISuspender {
 public:
  bool IsSilent() const override;
  void Delay(const void* delayer, bool silentMode) override;
  void Finish(const void* delayer) override;

 private:
  Dictionary<const void*, bool> delayers;  // with their silent flag
  Ref<BlockPopupView> delayView;           // made anew when its scene has taken it along
};

}  // namespace Qel::Suspending
