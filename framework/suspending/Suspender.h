/*
 * Keeps one hold per delayer and drives the blocking popup from them; once waiting is given up, a
 * flag that isn't reset here shuts out ordinary holds.
 */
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
  void DelayForSwitch(const void* delayer) override { Add(delayer, {.isSilent = false, .isSwitch = true}); }
  void GiveUpWaiting() override;

 private:
  struct Hold {
    bool isSilent, isSwitch;
  };
  void Add(const void* delayer, Hold hold);

  // The keys serve as identities and aren't dereferenced, so `Finish` needs the same pointer as
  // `Delay`.
  Dictionary<const void*, Hold> delayers;
  bool hasGivenUp = false;
  Ref<BlockPopupView> delayView;  // created again if its scene has destroyed it
};

}  // namespace Qel::Suspending
