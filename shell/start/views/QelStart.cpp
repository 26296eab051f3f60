#include "shell/start/views/QelStart.h"

#include "framework/queues/Q.h"
#include "framework/ui/UIHelper.h"

namespace Start::Views {

using Qel::Queues::Q;
using Qel::UI::UIHelper;

void LoginOrSignupView::Init() {
  const auto& ui = *Get<LoginOrSignupMapping>();
  UIHelper::DetectClick(*ui.Login, {lifetime, [this] { Login.Dispatch(); }});
  if (ui.Signup) UIHelper::DetectClick(*ui.Signup, {lifetime, [this] { Signup.Dispatch(); }});
}

void QelStartView::Init() {
  const auto& ui = *Get<QelStartMapping>();
  ui.LoginOrSignup->AddView<LoginOrSignupView>();
  UIHelper::DetectClick(*ui.GuestButton, {lifetime, [this] { GuestSignal.Dispatch(); }});
}

Qel::Queues::Step QelStartView::GetInTransition() {
  return Q::Script(DialogSectionView::GetInTransition(), Q::Delegation(lifetime, [this] {
                     SoundManager->Ambient().Play(Utils::Sound::Track::Menu);
                   }));
}

}  // namespace Start::Views
