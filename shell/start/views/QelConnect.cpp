#include "shell/start/views/QelConnect.h"

#include "framework/ui/UIHelper.h"

namespace Start::Views {

using Qel::UI::UIHelper;

void QelConnectView::Init() {
  const auto& ui = Ui();
  UIHelper::DetectClick(*ui.CloseButton, {lifetime, [this] { Cancel.Dispatch(); }});
  UIHelper::DetectClick(*ui.WithSignup, {lifetime, [this] { WithSignup.Dispatch(); }});
  UIHelper::DetectClick(*ui.WithCredentials, {lifetime, [this] { WithCredentials.Dispatch(); }});
}

void QelConnectMediator::Init(const Value&) {
  listeners.Register(View->WithSignup, [this] { IdentityService->EnterSignup(); })
      .Register(View->WithCredentials, [this] { IdentityService->EnterLogin(); })
      .Register(View->Cancel, this, &QelConnectMediator::Cancel);
}

void QelConnectMediator::Cancel() {
  StrategyController->FinishConnect();
  if (SessionController->IsLoggedIn()) {
    LevelLoader->LoadDashboard();
  } else {
    LevelLoader->LoadSignin();
  }
}

}  // namespace Start::Views
