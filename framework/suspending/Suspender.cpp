/*
 * Turns the set of holders into calls to the popup: each change shows it in the mode that the
 * remaining holds ask for, and once none is left it hides.
 */
#include "framework/suspending/Suspender.h"

#include <algorithm>

namespace Qel::Suspending {

bool Suspender::IsSilent() const {
  // True without holders; a single loud one makes it false.
  return std::all_of(delayers.begin(), delayers.end(),
                     [](const auto& entry) { return entry.value.isSilent; });
}

void Suspender::Delay(const void* delayer, bool silentMode) {
  if (!hasGivenUp) Add(delayer, {.isSilent = silentMode, .isSwitch = false});
}

void Suspender::GiveUpWaiting() {
  // From here on `Delay` does nothing, while `DelayForSwitch` still gets through because it calls
  // `Add` directly.
  hasGivenUp = true;
  for (const void* delayer : delayers.Keys()) {
    if (!delayers[delayer].isSwitch) Finish(delayer);
  }
}

void Suspender::Add(const void* delayer, Hold hold) {
  // A second call for the same holder replaces its hold, mode included.
  delayers[delayer] = hold;
  if (!delayView) delayView = &BlockPopupView::CreateInstance();
  delayView->Show(IsSilent());
}

void Suspender::Finish(const void* delayer) {
  delayers.Remove(delayer);
  if (!delayView) return;
  if (delayers.IsEmpty()) {
    delayView->Hide();
  } else {
    delayView->Show(IsSilent());
  }
}

}  // namespace Qel::Suspending
