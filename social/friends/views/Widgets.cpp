#include "social/friends/views/Widgets.h"

#include "framework/ui/UIHelper.h"

namespace Friends::Views {

void FriendshipView::PostConstruct() {
  for (Button* button : {&*ui->IsFriendToggleButton, &*ui->NoFriendToggleButton}) {
    UIHelper::DetectClick(*button, {lifetime, [this] {
                                      if (User) Toggler->ToggleUserAsFriend(User);
                                    }});
  }
  FriendsController->FriendshipsChanged.AddListener(lifetime, [this] { ShowButton(); });
  Hide();
}

void FriendshipView::Show(UserPtr user) {
  User = std::move(user);
  GetObject().SetActive(Validator->AvailableForFriendship(User));
  ShowButton();
}

void FriendshipView::ShowButton() {
  const bool isFriend = FriendsController->IsFriend(User);
  ui->IsFriendToggleButton->GetObject().SetActive(isFriend);
  ui->NoFriendToggleButton->GetObject().SetActive(!isFriend);
}

void FriendsStatusBoxView::Render(const Models::StatusInfo& status) {
  ui->FriendsOnlineText->SetText(std::to_string(status.friends_online()));
  ui->NewFriendRequestsText->SetText(std::to_string(status.open_friend_requests()));
  ui->FriendRequestsBubble->SetActive(status.HasOpenFriendRequests());
  ui->FriendOnlineBubble->SetActive(status.HasFriendsOnline());
  ui->InvisibleIndicator->SetActive(status.IsInvisible());
}

void FriendsStatusBoxMediator::OnRegister() {
  const auto render = [this] { View->Render(StatusController->StatusInfo); };
  // The server closes a connection that sends a command before its login.
  const auto ask = [this] {
    const auto screen = Switcher->Current();
    if (GetObject().ActiveSelf() && screen && screen->Name != "Connect")
      StatusController->RequestStatusInfo();
  };
  listeners.Register(StatusController->StatusChangedSignal, render)
      .Register(Switcher->Signals.ToFinish, [ask](const std::string&) { ask(); })
      .Register(Beat->BeatSignal(), ask)
      .AddAll();
  render();
}

}  // namespace Friends::Views
