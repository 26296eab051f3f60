/*
 * Passes clicks on three buttons through the view's signals to the mediator, which opens signup or
 * login, or leaves the screen.
 */
#include "shell/start/views/QelConnect.h"

#include "framework/ui/UIHelper.h"

namespace Start::Views {

void QelConnectView::Init() {
  UIHelper::DetectClick(*ui->CloseButton, {lifetime, Cancel});
  UIHelper::DetectClick(*ui->WithSignup, {lifetime, WithSignup});
  UIHelper::DetectClick(*ui->WithCredentials, {lifetime, WithCredentials});
}

void QelConnectMediator::Init(const Value&) {
  listeners.Register(View->WithSignup, [this] { IdentityService->EnterSignup(); })
      .Register(View->WithCredentials, [this] { IdentityService->EnterLogin(); })
      .Register(View->Cancel, this, &QelConnectMediator::Cancel);
}

void QelConnectMediator::Cancel() {
  // The connect attempt ends before either scene loads; a player without a session goes back to
  // the sign-in.
  StrategyController->FinishConnect();
  if (SessionController->IsLoggedIn()) {
    LevelLoader->LoadDashboard();
  } else {
    LevelLoader->LoadSignin();
  }
}

}  // namespace Start::Views
