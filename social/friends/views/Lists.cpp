/*
 * Fills the friends list and friend requests popups and connects them to the controllers. Row
 * views are created once and then rendered again with other users, so their buttons look up the
 * current user when clicked. The mediators register their listeners first and fetch the first page
 * last; from then on, server messages cause reloads, and the controllers' signals cause rendering.
 * Clicks in a row go straight to the toggler or controller, and the row changes only when a new
 * page comes back.
 */
#include "social/friends/views/Lists.h"

#include "engine/runtime/Runtime.h"
#include "engine/ui/KeyboardFocus.h"
#include "framework/ui/UIHelper.h"
#include "social/friends/Schemas.h"

namespace Friends::Views {

namespace Name = Message::Friends;
using Core::Views::Users::UserItemView;

void FriendView::PostConstruct() {
  userItem = ui->User->AddView<UserItemView>();
  challenge = ui->UserChallenge->AddView<UserChallenges::Views::UserChallengeView>();
  // Reads `currentUser` at the time of the click, so this one listener stays right when the row is
  // given to somebody else.
  UIHelper::DetectClick(*ui->RemoveButton, {lifetime, [this] { Toggler->ToggleUserAsFriend(currentUser); }});
}

// A null row hides the object and hands a null user to the nested views.
void FriendView::Render(const std::shared_ptr<Models::Friend>& row) {
  ShowInRow(GetObject(), currentUser, row ? row->user() : nullptr);
  GetObject().SetActive(row != nullptr);
  userItem->SetUser(currentUser);
  challenge->UpdateChallengee(currentUser);
  // The texts and markers below need a row. In a hidden one they keep their old values until it is
  // used again.
  if (!row) return;
  ui->StatusText->SetText(row->status());
  ui->NoChallengeReasonText->SetText(row->cant_challenge_reason());
  ui->ChallengeableArea->SetActive(row->challengeable());
  ui->NotChallengeableArea->SetActive(!row->challengeable());
  ui->OnlineMarker->SetActive(row->online());
  ui->OfflineMarker->SetActive(!row->online());
}

void FriendsListView::PostConstruct() {
  PopupView::PostConstruct();
  friendViews = AddRows<FriendView>(ui->Friends);
  UIHelper::DetectClick(*ui->OpenRequestsButton, {lifetime, OpenRequestsSignal});
  UIHelper::DetectClick(*ui->SearchUsersButton, {lifetime, OpenSearchSignal});
  UIHelper::DetectToggle(*ui->OnlineToggle, {lifetime, OnlineSignal});
}

// The keys begin where another Return neither hides the player nor ends a friendship.
void FriendsListView::Show() {
  PopupView::Show();
  Runtime::Current().System<KeyboardFocus>().Lead(ui->SearchUsersButton->GetObject());
}

void FriendsListView::Render(const Models::StatusInfo& status) {
  // Set silently, since a change reported through OnlineSignal would make the mediator send the
  // visibility back to the server.
  ui->OnlineToggle->SetSilently(!status.IsInvisible());
  ui->VisibilityOnlineIndicator->SetActive(!status.IsInvisible());
  ui->VisibilityInvisibleIndicator->SetActive(status.IsInvisible());
  const int requests = status.open_friend_requests();
  // With 0 requests the button can't be pressed and the bubble is hidden, though the texts are
  // still updated.
  ui->OpenRequestsButton->SetInteractable(status.HasOpenFriendRequests());
  ui->OpenRequestsButtonText->SetText(Babel->Get("friends.list.btn_requests", "amount", requests));
  ui->OpenRequestsAmountText->SetText(std::to_string(requests));
  ui->OpenRequestsAmountBubble->SetActive(status.HasOpenFriendRequests());
}

void FriendsListMediator::OnRegister() {
  const auto renderStatus = [this] { View->Render(StatusController->StatusInfo); };
  // Messages are heard on the dispatcher directly, so they refresh the popup whoever caused them.
  // A new friend list or a beat reloads page and status, a declined request only the status with
  // its count, and a match being created only the page.
  listeners.Register(Switcher->Signals.FromStart, [this] { View->Hide(); })
      .Register(View->OpenRequestsSignal, [this] { RequestsPresenter->Show(); })
      .Register(View->OpenSearchSignal, [this] { SearchPresenter->Show(); })
      .Register(View->OnlineSignal,
                [this](bool on) {
                  StatusController->SetVisibility(on ? Visibility::Online : Visibility::Invisible);
                })
      .Register(Controller->FriendsReceivedSignal, [this] { View->Render(Controller->FriendsOnPage); })
      .Register(Controller->FriendsReceivedSignal, renderStatus)
      .Register(StatusController->StatusChangedSignal, renderStatus)
      .Register(Api->dispatcher, Name::List, [this] { Refresh(); })
      .Register(Api->dispatcher, Name::DeclineFriendRequest,
                [this] { StatusController->RequestStatusInfo(); })
      .Register(Api->dispatcher, Name::MatchPreCreate, [this] { Controller->ReloadPage(); })
      .Register(Beat->BeatSignal(), [this] { Refresh(); })
      .AddAll();
  View->TurnPagesOf(*Controller);
  // Shows the last known status at once instead of waiting for the next one.
  renderStatus();
  // Comes after the listeners are added, so the answer finds them in place.
  Controller->FetchPage(View->FriendsPerPage(), 1);
}

// The status goes out without blocking input; the page does so too as long as no page has come.
void FriendsListMediator::Refresh() {
  Controller->ReloadPage();
  StatusController->RequestStatusInfo();
}

void FriendRequestView::PostConstruct() {
  userItem = ui->User->AddView<UserItemView>();
  // Accepting is the same toggle as adding a friend: the user isn't a friend yet, so it asks for
  // friendship.
  UIHelper::DetectClick(*ui->AddFriendButton,
                        {lifetime, [this] { Toggler->ToggleUserAsFriend(currentUser); }});
  UIHelper::DetectClick(*ui->DeclineButton,
                        {lifetime, [this] { Controller->DeclineFriendRequest(currentUser); }});
}

// A null user hides the row, which is how places beyond the last request stay empty.
void FriendRequestView::Render(const UserPtr& user) {
  ShowInRow(GetObject(), currentUser, user);
  GetObject().SetActive(user != nullptr);
  userItem->SetUser(user);
}

void FriendRequestsListView::PostConstruct() {
  PopupView::PostConstruct();
  friendViews = AddRows<FriendRequestView>(ui->Friends);
}

void FriendRequestsListMediator::OnRegister() {
  // Accepting shows up as a new friend list and declining as its own answer. The latter is heard
  // as a message, so a refused decline reloads the page as well, although
  // FriendRequestDeclinedSignal stays silent then.
  const auto reload = [this] { Controller->ReloadPage(); };
  listeners.Register(Switcher->Signals.FromStart, [this] { View->Hide(); })
      .Register(Controller->FriendRequestsReceivedSignal,
                [this] { View->Render(Controller->FriendRequestsOnPage); })
      .Register(Api->dispatcher, Name::List, reload)
      .Register(Api->dispatcher, Name::DeclineFriendRequest, reload)
      .AddAll();
  View->TurnPagesOf(*Controller);
  Controller->FetchPage(View->FriendRequestsPerPage(), 1);
}

}  // namespace Friends::Views
