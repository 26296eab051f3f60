#pragma once

#include "engine/mediation/Mapped.h"
#include "engine/render/Label.h"
#include "engine/runtime/EngineBeat.h"
#include "engine/ui/Button.h"
#include "framework/sections/ISwitcher.h"
#include "social/friends/Controllers.h"
#include "social/friends/Services.h"

// What other screens embed.
namespace Friends::Views {

// "Friends/Friendship"
struct FriendshipMapping : Qel::Mediation::ViewMapping {
  Field<Button> IsFriendToggleButton{this, "IsFriendToggleButton"};
  Field<Button> NoFriendToggleButton{this, "NoFriendToggleButton"};
};

// Beside another player: adds him as a friend, or removes him.
class FriendshipView : public Qel::Mediation::Mapped<FriendshipMapping> {
 public:
  void PostConstruct() override;
  void Show(UserPtr user);  // stays hidden for a player who can't be a friend
  void Hide() { Show(nullptr); }

 private:
  void ShowButton();

  UserPtr User;
  Injected<Controllers::IFriendsController> FriendsController{this};
  Injected<Services::IFriendValidator> Validator{this};
  Injected<Services::IFriendToggler> Toggler{this};
};

// "Friends/StatusBox"
struct FriendsStatusBoxMapping : Qel::Mediation::ViewMapping {
  Field<Label> FriendsOnlineText{this, "FriendsOnlineText"};
  Field<Label> NewFriendRequestsText{this, "NewFriendRequestsText"};
  Field<Object> FriendRequestsBubble{this, "FriendRequestsBubble"};
  Field<Object> FriendOnlineBubble{this, "FriendOnlineBubble"};
  Field<Object> InvisibleIndicator{this, "InvisibleIndicator"};
};

class FriendsStatusBoxView : public Qel::Mediation::Mapped<FriendsStatusBoxMapping> {
 public:
  void Render(const Models::StatusInfo& status);
};

class FriendsStatusBoxMediator : public Qel::Mediation::Mediator {
  void OnRegister() override;
  void OnRemove() override { listeners.Clear(); }

  Listeners listeners;
  Injected<FriendsStatusBoxView> View{this};
  Injected<Controllers::IStatusController> StatusController{this};
  Injected<Qel::Sections::ISwitcher> Switcher{this};
  Injected<Qel::Timing::IBeat> Beat{this, Qel::Timing::BeatType::BySomeSeconds};
};

}  // namespace Friends::Views
