/*
 * Presents two users and their levels for a game mode and plays the screen in and out.
 * PostConstruct attaches the views that Show later fetches, so it has to run first. Timing belongs
 * to the animation: Show and Hide only set triggers, and names called from the animator come back
 * as the signals.
 */
#include "match/prescreen/VsScreenView.h"

#include "engine/runtime/Runtime.h"

namespace PreScreen::Views {

using namespace Core::Views::Users;

void VsScreenView::PostConstruct() {
  ui->UserMe->AddView<UserItemView>();
  ui->UserOpponent->AddView<UserItemView>();
  ui->UserLevelMe->AddView<UserLevelView>();
  ui->UserLevelOpponent->AddView<UserLevelView>();
  // The names must match those in the animation exactly; others are ignored.
  ui->AnimatorController->Called.AddListener(lifetime, [this](const std::string& call) {
    if (call == "InDone") InDone.Dispatch();
    if (call == "ShowPlayfield") ShowPlayfield.Dispatch();
    if (call == "OutDone") OutDone.Dispatch();
  });
  GetObject().SetActive(false);
}

void VsScreenView::Show(const std::shared_ptr<Core::Models::User>& userMe,
                        const std::shared_ptr<Core::Models::User>& userOpponent,
                        const std::string& gameMode) {
  // PostConstruct left the object switched off, so it is activated before it is filled and
  // animated.
  GetObject().SetActive(true);
  ui->UserMe->Get<UserItemView>()->SetUser(userMe);
  ui->UserOpponent->Get<UserItemView>()->SetUser(userOpponent);
  ui->UserLevelMe->Get<UserLevelView>()->Render(userMe, gameMode);
  ui->UserLevelOpponent->Get<UserLevelView>()->Render(userOpponent, gameMode);
  ui->AnimatorController->SetTrigger("in");
}

void VsScreenView::Hide() { ui->AnimatorController->SetTrigger("out"); }

}  // namespace PreScreen::Views
