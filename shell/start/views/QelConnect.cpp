#include "shell/start/views/QelConnect.h"

#include "framework/ui/UIHelper.h"

namespace Start::Views {

using Qel::UI::UIHelper;
using Move = Qel::Sections::ViewBased::CanvasGroupTransitions::Move;

namespace {

constexpr Vector3 Below{0, -1, 0};
constexpr float Seconds = 0.3f;

}  // namespace

void QelConnectView::Init() {
  const auto& ui = *Get<QelConnectMapping>();
  UIHelper::DetectClick(*ui.CloseButton, {lifetime, [this] { Cancel.Dispatch(); }});
  UIHelper::DetectClick(*ui.WithSignup, {lifetime, [this] { WithSignup.Dispatch(); }});
  UIHelper::DetectClick(*ui.WithCredentials, {lifetime, [this] { WithCredentials.Dispatch(); }});
}

Qel::Queues::Step QelConnectView::GetInTransition() {
  return Move::In(*Get<QelConnectMapping>()->Dialog, Below, Seconds);
}
Qel::Queues::Step QelConnectView::GetOutTransition() {
  return Move::Out(*Get<QelConnectMapping>()->Dialog, Below, Seconds);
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
