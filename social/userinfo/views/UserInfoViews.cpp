/*
 * Runs the popup with a user's full details and the small overlay that follows the pointer. The
 * popup shows at once what is known of the user, asks the controller for the rest, and fills it in
 * when the fitting answer comes. The overlay needs no request, but is placed anew on each Update
 * while it is showing. The factory creates both from their prefabs.
 */
#include "social/userinfo/views/UserInfoViews.h"

#include "framework/ui/EngineFactory.h"
#include "framework/ui/UIHelper.h"

namespace UserInfo::Views {

using namespace Core::Views::Users;
using namespace Qel::UI;

void UserInfoPopupView::PostConstruct() {
  detailsView = ui->UserDetails->AddView<UserDetailsView>();
  friendshipView = ui->Friendship->AddView<Friends::Views::FriendshipView>();
  for (const auto& button : ui->CloseButtons) UIHelper::DetectClick(*button, {lifetime, CloseSignal});
  motion.Init(*ui->Popup, *ui->Backdrop);
  GetObject().SetActive(false);
  // This only prepares the listener. Show switches it on and Hide switches it off.
  whileShown.Register(DetailsController->UserDetailsReceivedSignal, this, &UserInfoPopupView::OnDetails);
}

void UserInfoPopupView::Show(const UserPointer& user) {
  // OnDetails compares each answer with this uid, so it must be set before the request goes out.
  shownUid = user->uid();
  ui->StatsKringler->SetActive(true);
  detailsView->Render(user);
  friendshipView->Show(user);
  motion.Show();
  // Listening starts before the request, so even an answer that comes during the call is heard.
  whileShown.AddAll();
  DetailsController->RequestUserDetails(shownUid, true);
}

void UserInfoPopupView::Hide() {
  whileShown.RemoveAll();
  motion.Hide();
}

void UserInfoPopupView::OnDetails(const std::shared_ptr<Models::UserDetailsInfo>& details) {
  if (details->user()->uid() != shownUid) return;  // late, for somebody who was shown before
  detailsView->Render(*details);
  ui->StatsKringler->SetActive(false);
}

void UserInfoOverlayView::PostConstruct() {
  userView = ui->UserItem->AddView<UserItemView>();
  classicLevel = ui->LevelClassic->AddView<UserLevelView>();
  secondModeLevel = ui->LevelSecondMode->AddView<UserLevelView>();
  follower.emplace(*ui->FullSize, *ui->OverlayHolder);
  // The height is raised once, here: a layout of 200 becomes 350. Repeating this in Show would
  // make the overlay grow each time.
  ui->OverlayForResizing->SetHeight(ui->OverlayForResizing->Height() + HeightIncreaseOnMobile);
  // The object has to stay active while the animation hides it, so switching it off is left to
  // this callback.
  ani.emplace(ui->OverlayHolder->GetObject(), [this] { GetObject().SetActive(false); });
  GetObject().SetActive(false);
}

void UserInfoOverlayView::Show(const UserPointer& user) {
  const std::string second = SecondGameMode(GameConfigController->Config());
  userView->SetUser(user);
  classicLevel->Render(user, ClassicMode);
  // Null clears the second level when the server offers no second mode.
  secondModeLevel->Render(second.empty() ? nullptr : user, second);
  GetObject().SetActive(true);
  ani->Show();
  // Puts the overlay in its place at once, so it isn't seen first where it stood last time.
  Update();
}

void UserInfoOverlayView::Update() {
  if (ani->Showing) {
    follower->Tick();
    KeepOnScreen();
  }
  // Ticks even when the overlay is no longer showing, as the hiding has to run to its end.
  ani->Tick();
}

void UserInfoOverlayView::KeepOnScreen() {
  const Vector2 pointer = ui->OverlayHolder->AnchoredPosition(), screen = ui->FullSize->Size(),
                size = ui->OverlayForResizing->Size();
  // Keeps half the width free on either side. With a screen 1000 wide and an overlay of 200, a
  // pointer at 50 gives x = 100 and one at 980 gives 900. If the overlay is wider than the screen,
  // the left edge wins.
  const float x = std::max(size.x / 2, std::min(pointer.x, screen.x - size.x / 2));
  // The position is relative to the holder at the pointer, hence the subtraction: 100 - 50 moves
  // it 50 to the right. Upwards it only gives way at the top: with a screen 600 high, an overlay
  // of 350 and the pointer at 300, it moves down by 50.
  ui->OverlayForResizing->SetAnchoredPosition({x - pointer.x, std::min(0.0f, screen.y - size.y - pointer.y)});
}

Ref<IUserInfoOverlayView> EngineUserInfoViewFactory::CreateOverlayView() {
  return &EngineFactory::Create<UserInfoOverlayView>("UserInfo/UserInfoOverlay");
}

Ref<IUserInfoPopupView> EngineUserInfoViewFactory::CreatePopupView() {
  return &EngineFactory::Create<UserInfoPopupView>("UserInfo/UserInfoPopup");
}

}  // namespace UserInfo::Views
