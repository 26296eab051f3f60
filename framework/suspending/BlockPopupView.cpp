/*
 * Drives the popup with three optional countdowns that `Update` lowers. `Show` activates the
 * object at once but only starts the wait for a change of the indicator; `Hide` starts the short
 * wait after which both go inactive.
 */
#include "framework/suspending/BlockPopupView.h"

#include "engine/runtime/Runtime.h"
#include "framework/ui/EngineFactory.h"

namespace Qel::Suspending {

namespace {

// Lowers the countdown and reports true once, when it falls below 0; at exactly 0 it isn't due
// yet.
bool IsDue(std::optional<float>& countdown, float passed) {
  if (!countdown || (*countdown -= passed) >= 0) return false;
  countdown.reset();
  return true;
}

}  // namespace

BlockPopupView& BlockPopupView::CreateInstance() {
  return UI::EngineFactory::Create<BlockPopupView>("Qel/Suspending/BlockOverlay");
}

void BlockPopupView::PostConstruct() {
  ui->Kringler->SetActive(false);
  GetObject().SetActive(false);
}

void BlockPopupView::Show(bool silentMode) {
  GetObject().SetActive(true);
  hideCountdown.reset();
  const bool isBusy = ui->Kringler->ActiveSelf();
  if (silentMode) {
    kringlerCountdown.reset();
    if (isBusy && !silenceCountdown) silenceCountdown = ToSilenceSeconds;
  } else {
    silenceCountdown.reset();
    // A running countdown isn't restarted, so repeated calls don't put the indicator off: with
    // calls at 0 and 2 seconds it still appears just after 2.5.
    if (!isBusy && !kringlerCountdown) kringlerCountdown = ToKringlerSeconds;
  }
}

void BlockPopupView::Hide() {
  kringlerCountdown.reset();
  silenceCountdown.reset();
  hideCountdown = HideSeconds;
}

void BlockPopupView::Update() {
  const float passed = Runtime::Current().clock.UnscaledDelta();
  if (IsDue(hideCountdown, passed)) {
    // Switched off as well, so that the next `Show` finds it inactive and waits anew.
    ui->Kringler->SetActive(false);
    GetObject().SetActive(false);
  }
  if (IsDue(silenceCountdown, passed)) ui->Kringler->SetActive(false);
  if (IsDue(kringlerCountdown, passed)) ui->Kringler->SetActive(true);
}

}  // namespace Qel::Suspending
