/*
 * Builds the bar from a left and a right half, each a view over its own mapping, with
 * AppHeaderView holding both. The views draw what they are told and raise signals, while the
 * mediators listen to controllers and decide when to draw. Both halves raise their taps on one
 * AppHeaderSignals object, so AppHeaderMediator can forward them without reaching into the halves.
 */
#pragma once

#include "core/views/users/UserLevelView.h"
#include "engine/mediation/Mapped.h"
#include "engine/ui/Button.h"
#include "meta/appheader/AppHeaderController.h"
#include "meta/xpprogress/XpProgressBoxView.h"
#include "shop/hub/Coins.h"
#include "social/friends/views/Widgets.h"
#include "social/userinfo/views/UserInfoBoxView.h"
#include "tournament/cups/views/CupsReminderBox.h"

// The bar above every screen: the way back on the left, the player on the right.
namespace AppHeader::Views {

// Back and More are the objects that get shown or hidden; BackButton and MoreButton are the parts
// that take the clicks.
struct LeftMapping : Qel::Mediation::ViewMapping {
  Field<Object> Back{this, "Back"};
  Field<Button> BackButton{this, "BackButton"};
  Field<Object> More{this, "More"};
  Field<Button> MoreButton{this, "MoreButton"};
  Field<Tournament::Views::CupsReminder::CupsReminderBoxMapping> CupsReminder{this, "CupsReminder"};
  Field<Object> CupsReminderPlace{this, "CupsReminderPlace"};
  Field<Object> CupsReminderHitBlocker{this, "CupsReminderHitBlocker"};
};

// The box fields are places for views of other modules, which RightView adds in PostConstruct.
// LevelPreviewsHolder and LevelProgressHolder are alternatives, chosen by whether the player is in
// a world.
struct RightMapping : Qel::Mediation::ViewMapping {
  Field<Object> UsernameHolder{this, "UsernameHolder"};
  Field<Object> LevelProgressHolder{this, "LevelProgressHolder"};
  Field<Object> LevelPreviewsHolder{this, "LevelPreviewsHolder"};
  Field<Core::Views::Users::UserLevelMapping> ClassicLevel{this, "ClassicLevel"};
  Field<Core::Views::Users::UserLevelMapping> SecondModeLevel{this, "SecondModeLevel"};
  Field<XpProgress::Views::XpProgressBoxMapping> XpProgressBox{this, "XpProgressBox"};
  Field<UserInfo::Views::UserInfoBoxMapping> UserInfoBox{this, "UserInfoBox"};
  Field<Friends::Views::FriendsStatusBoxMapping> FriendsStatusBox{this, "FriendsStatusBox"};
  Field<Button> FriendsButton{this, "FriendsButton"};
  Field<Button> StoreButton{this, "StoreButton"};
  Field<Shop::Views::MyCoinsBox::MyCoinsBoxMapping> MyCoinsBox{this, "MyCoinsBox"};
  Field<Qel::UI::Tooltip::TooltipArea> Tooltip{this, "Tooltip"};
};

struct AppHeaderMapping : Qel::Mediation::ViewMapping {
  Field<LeftMapping> Left{this, "Left"};
  Field<RightMapping> Right{this, "Right"};
  // How long the slide between the two targets takes.
  Field<float> Duration{this, "Duration", 0.3f};
  Field<Object> Header{this, "Header"};  // moves between the two places
  // Only the local positions of the targets are used, and they are given to Header as they are.
  // All three therefore need the same parent, or the bar ends up somewhere else.
  Field<Object> HeaderDisabledTarget{this, "HeaderDisabledTarget"};
  Field<Object> HeaderEnabledTarget{this, "HeaderEnabledTarget"};
};

// Raised by the header's buttons.
struct AppHeaderSignals {
  Signal<> Back, More, ToFriends, ToStore;
};

class LeftView : public Qel::Mediation::Mapped<LeftMapping> {
 public:
  void PostConstruct() override;
  void Render(Mode mode);

 private:
  Injected<AppHeaderSignals> Signals{this};
};

class RightView : public Qel::Mediation::Mapped<RightMapping> {
 public:
  void PostConstruct() override;
  void Render(Mode mode);
  // Shows a badge for each game mode or, inside a mode, the player's progress there.
  void RenderLevels(const std::shared_ptr<Core::Models::User>& user, bool inNoWorld);
  void ShowUsername(bool shown) { ui->UsernameHolder->SetActive(shown); }

 private:
  // Filled by PostConstruct and used by RenderLevels without a check, so PostConstruct has to come
  // first.
  Ref<Core::Views::Users::UserLevelView> classicLevel, secondModeLevel;
  Injected<AppHeaderSignals> Signals{this};
  Injected<Qel::I18n::IBabel> Babel{this};
};

// Redraws the levels when the user, the config or the world changes. RenderLevels reads user and
// world afresh each time, so the order in which these signals arrive does not matter.
class RightMediator : public Qel::Mediation::Mediator {
  void OnRegister() override;
  // The listeners capture this mediator and must not outlast its time with the view.
  void OnRemove() override { listeners.Clear(); }
  void RenderLevels() { View->RenderLevels(UserController->Me(), WorldResolver->InNoWorld()); }

  Listeners listeners;
  Injected<RightView> View{this};
  Injected<Core::Controllers::IUserController> UserController{this};
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
  Injected<Core::Services::IWorldResolver> WorldResolver{this};
  Injected<Qel::Sections::ISwitcher> Switcher{this};
};

class AppHeaderView : public Qel::Mediation::Mapped<AppHeaderMapping> {
 public:
  void PostConstruct() override;
  // Passes the mode to both halves at once, then starts the slide, so the contents change before
  // the bar has arrived.
  void Render(Mode mode);

 private:
  // Both halves are made in PostConstruct, and Render relies on them being there.
  Ref<LeftView> left;
  Ref<RightView> right;
};

// Ignores taps while one screen replaces another.
class AppHeaderMediator : public Qel::Mediation::Mediator {
  void OnRegister() override;
  void OnRemove() override { taps.Clear(); }

  // Holds the four pairs of signals through screen changes; only their connection comes and goes.
  Listeners taps;
  Injected<AppHeaderView> View{this};
  Injected<AppHeaderSignals> Signals{this};
  Injected<Controllers::IAppHeaderController> Controller{this};
  Injected<Qel::Sections::ISwitcher> Switcher{this};
};

}  // namespace AppHeader::Views
