/*
 * Wires the buttons of the start screen to signals and adds the menu music to the screen's way in.
 */
#include "shell/start/views/QelStart.h"

#include "framework/queues/Q.h"
#include "framework/ui/UIHelper.h"

namespace Start::Views {

using Qel::Queues::Q;

void LoginOrSignupView::Init() {
  UIHelper::DetectClick(*ui->Login, {lifetime, Login});
  // Optional in the mapping, so it may be missing and must be tested before the dereference.
  if (ui->Signup) UIHelper::DetectClick(*ui->Signup, {lifetime, Signup});
}

void QelStartView::Init() {
  ui->LoginOrSignup->AddView<LoginOrSignupView>();
  UIHelper::DetectClick(*ui->GuestButton, {lifetime, GuestSignal});
}

Qel::Queues::Step QelStartView::GetInTransition() {
  return Q::Script(DialogSectionView::GetInTransition(), Q::Delegation(lifetime, [this] {
                     SoundManager->Ambient().Play(Utils::Sound::Track::Menu);
                   }));
}

}  // namespace Start::Views
