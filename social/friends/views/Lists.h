#pragma once

#include "core/views/users/UserItemView.h"
#include "engine/mediation/Mapped.h"
#include "engine/runtime/EngineBeat.h"
#include "engine/ui/Toggle.h"
#include "framework/remote/IRealtimeApi.h"
#include "framework/sections/ISwitcher.h"
#include "social/challenges/UserChallengeView.h"
#include "social/friends/Presenters.h"
#include "social/friends/Services.h"
#include "social/friends/views/Popup.h"

// The player's friends, and those who would like to be. A row without a player hides.
namespace Friends::Views {

struct FriendMapping : Qel::Mediation::ViewMapping {
  Field<Core::Views::Users::UserItemMapping> User{this, "User"};
  Field<Object> OnlineMarker{this, "OnlineMarker"}, OfflineMarker{this, "OfflineMarker"};
  Field<Label> StatusText{this, "StatusText"}, NoChallengeReasonText{this, "NoChallengeReasonText"};
  Field<Object> ChallengeableArea{this, "ChallengeableArea"},
      NotChallengeableArea{this, "NotChallengeableArea"};
  Field<UserChallenges::Views::UserChallengeMapping> UserChallenge{this, "UserChallenge"};
  Field<Button> RemoveButton{this, "RemoveButton"};
};

class FriendView : public Qel::Mediation::Mapped<FriendMapping> {
 public:
  void PostConstruct() override;
  void Render(const std::shared_ptr<Models::Friend>& row);
  bool Shows(const Models::Friend& row) const {
    return currentUser && currentUser->uid() == row.user()->uid();
  }

 private:
  UserPtr currentUser;
  Ref<Core::Views::Users::UserItemView> userItem;
  Ref<UserChallenges::Views::UserChallengeView> challenge;
  Injected<Services::IFriendToggler> Toggler{this};
};

struct FriendsListMapping : PopupMapping {
  Fields<FriendMapping> Friends{this, "Friends"};
  Field<Toggle> OnlineToggle{this, "OnlineToggle"};
  Field<Object> VisibilityOnlineIndicator{this, "VisibilityOnlineIndicator"};
  Field<Object> VisibilityInvisibleIndicator{this, "VisibilityInvisibleIndicator"};
  Field<Button> SearchUsersButton{this, "SearchUsersButton"}, OpenRequestsButton{this, "OpenRequestsButton"};
  Field<Label> OpenRequestsButtonText{this, "OpenRequestsButtonText"};
  Field<Label> OpenRequestsAmountText{this, "OpenRequestsAmountText"};
  Field<Object> OpenRequestsAmountBubble{this, "OpenRequestsAmountBubble"};
};

class FriendsListView : public Qel::Mediation::Mapped<FriendsListMapping, PopupView> {
 public:
  static constexpr const char* Path = "Friends/FriendsListPopup";
  Signal<> OpenRequestsSignal, OpenSearchSignal;
  Signal<bool> OnlineSignal;

  void PostConstruct() override;
  void Show() override;
  int FriendsPerPage() const { return static_cast<int>(friendViews.size()); }
  void Render(const Models::StatusInfo& status);
  void Render(const Models::GetFriends& result) { RenewPage(friendViews, result.friends(), *result.page()); }

 private:
  std::vector<Ref<FriendView>> friendViews;
  Injected<Qel::I18n::IBabel> Babel{this};
};

class FriendsListMediator : public Qel::Mediation::Mediator {
  void OnRegister() override;
  void OnRemove() override { listeners.Clear(); }
  void Refresh();

  Listeners listeners;
  Injected<FriendsListView> View{this};
  Injected<Controllers::IGetFriendsController> Controller{this};
  Injected<Controllers::IStatusController> StatusController{this};
  Injected<Presenters::IFriendRequestsListPresenter> RequestsPresenter{this};
  Injected<Presenters::ISearchUsersPresenter> SearchPresenter{this};
  Injected<Qel::Remote::IRealtimeApi> Api{this};
  Injected<Qel::Sections::ISwitcher> Switcher{this};
  Injected<Qel::Timing::IBeat> Beat{this, Qel::Timing::BeatType::BySomeSeconds};
};

struct FriendRequestMapping : Qel::Mediation::ViewMapping {
  Field<Core::Views::Users::UserItemMapping> User{this, "User"};
  Field<Button> AddFriendButton{this, "AddFriendButton"}, DeclineButton{this, "DeclineButton"};
};

class FriendRequestView : public Qel::Mediation::Mapped<FriendRequestMapping> {
 public:
  void PostConstruct() override;
  void Render(const UserPtr& user);
  bool Shows(const Core::Models::User& user) const { return currentUser && currentUser->uid() == user.uid(); }

 private:
  UserPtr currentUser;
  Ref<Core::Views::Users::UserItemView> userItem;
  Injected<Services::IFriendToggler> Toggler{this};
  Injected<Controllers::IFriendRequestsController> Controller{this};
};

struct FriendRequestsListMapping : PopupMapping {
  Fields<FriendRequestMapping> Friends{this, "Friends"};
};

class FriendRequestsListView : public Qel::Mediation::Mapped<FriendRequestsListMapping, PopupView> {
 public:
  static constexpr const char* Path = "Friends/FriendRequestsListPopup";
  void PostConstruct() override;
  int FriendRequestsPerPage() const { return static_cast<int>(friendViews.size()); }
  void Render(const Models::GetFriendRequests& result) {
    RenewPage(friendViews, result.requesting_users(), *result.page());
  }

 private:
  std::vector<Ref<FriendRequestView>> friendViews;
};

class FriendRequestsListMediator : public Qel::Mediation::Mediator {
  void OnRegister() override;
  void OnRemove() override { listeners.Clear(); }

  Listeners listeners;
  Injected<FriendRequestsListView> View{this};
  Injected<Controllers::IFriendRequestsController> Controller{this};
  Injected<Qel::Remote::IRealtimeApi> Api{this};
  Injected<Qel::Sections::ISwitcher> Switcher{this};
};

}  // namespace Friends::Views
