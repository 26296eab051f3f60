/*
 * Decides whether a player may be shown and for how long: the popup stays until it is closed or
 * ToStart is raised, the overlay until its timer runs out or Hide is called.
 */
#include "social/userinfo/UserInfoPresenters.h"

namespace UserInfo::Controllers {

void UserInfoPopupPresenter::PostConstruct() {
  view = Factory->CreatePopupView();
  whileShown.Register(Switcher->Signals.ToStart, this, &UserInfoPopupPresenter::Hide)
      .Register(view->CloseSignal, this, &UserInfoPopupPresenter::Hide);
}

void UserInfoPopupPresenter::Show(const UserPointer& user) {
  if (!Validator->HasPopupInfoAvailable(*user)) return;
  whileShown.AddAll();
  OpenSignal.Dispatch(user);
  view->Show(user);
}

void UserInfoPopupPresenter::Hide() {
  whileShown.RemoveAll();
  view->Hide();
}

void UserInfoOverlayPresenter::Show(const UserPointer& user) {
  if (!Validator->HasOverlayInfoAvailable(*user)) return;
  view->Show(user);
  // Ends the countdown of the player shown before, which would otherwise hide this one too early.
  StopTimer();
  autoHide = Timing->After(lifetime, AUTO_HIDE_TIME, [this] { Hide(); });
}

void UserInfoOverlayPresenter::Hide() {
  StopTimer();
  if (view) view->Hide();  // a held row also calls this when its scene ends
}

void UserInfoOverlayPresenter::StopTimer() {
  // The member is emptied first, so a second call finds no timer to abort.
  if (const auto timer = std::exchange(autoHide, nullptr)) timer->Abort();
}

}  // namespace UserInfo::Controllers
