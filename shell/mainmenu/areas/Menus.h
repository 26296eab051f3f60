/*
 * Declares the bottom bar and the two menus above it. A `MenuMediator` starts its menu hidden and
 * then shows or hides it on a pair of home signals. The bar listens to the more menu's pair as
 * well, to lock its buttons and change its icon. All three views are areas, but the bar replaces
 * the inherited transitions so that its buttons move with it.
 */
#pragma once

#include "account/controllers/SessionController.h"
#include "collection/binder/views/BinderBox.h"
#include "core/controllers/RealtimeControllers.h"
#include "engine/mediation/Mapped.h"
#include "engine/render/Icon.h"
#include "engine/render/Picture.h"
#include "framework/i18n/IBabel.h"
#include "framework/notifications/Notifier.h"
#include "meta/dailytasks/DailyTasksBox.h"
#include "meta/screenshots/Buttons.h"
#include "meta/usersurvey/SurveyBox.h"
#include "shell/mainmenu/areas/AreaView.h"

// The bar at the bottom, and the menus that open above the home screen.
namespace MainMenu::Views {

struct MoreMenuMapping : AreaMapping {
  Field<Button> Backdrop{this, "Backdrop"};
  Field<Button> Close{this, "Close"};
  Field<Button> NewsButton{this, "NewsButton"};
  Field<UserSurvey::Views::SurveyBoxMapping> SurveyBox{this, "SurveyBox"};
  Field<Button> ClassicHelpButton{this, "ClassicHelpButton"};
  Field<Button> ContestRulesButton{this, "ContestRulesButton"};
  Field<Button> PremiumContestButton{this, "PremiumContestButton"};
  Field<Button> PrizesButton{this, "PrizesButton"};
  Field<Button> VipEventsButton{this, "VipEventsButton"};
  Field<Button> CreditsButton{this, "CreditsButton"};
  Field<Button> AccountSettingsButton{this, "AccountSettingsButton"};
  Field<Button> SettingsButton{this, "SettingsButton"};
  Field<Button> ServerConsoleButton{this, "ServerConsoleButton"};
  Field<Button> AssetExplorerButton{this, "AssetExplorerButton"};
  Field<Button> ConnectButton{this, "ConnectButton"};
  // Only one of the two logout buttons is shown at a time, depending on whether the user is a
  // guest.
  Field<Button> LogoutButton{this, "LogoutButton"};
  Field<Button> LogoutAndDeleteButton{this, "LogoutAndDeleteButton"};
  Field<IngameScreenshots::Views::HubButtonConfigMapping> ScreenshotsHubButton{this, "ScreenshotsHubButton"};
};

class MoreMenuView : public Qel::Mediation::Mapped<MoreMenuMapping, AreaView> {
 public:
  void Init() override;

 private:
  void Logout();
  // Kept private, since signing out may need a question first and is settled within this view.
  Signal<> logoutSignal;
  // Injected under a key, unlike the members below it, so the key has to match the one the session
  // is bound to.
  Injected<Account::Models::Session> Session{this, Account::Models::Session::GLOBAL};
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
  Injected<Core::Controllers::IUserController> UserController{this};
  Injected<Account::Controllers::ISessionController> SessionController{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
  Injected<Qel::I18n::IBabel> Babel{this};
};

struct BarButtonMapping : Qel::Mediation::ViewMapping {
  // Without the leading `::`, `Animator` would mean both the type and this field within the
  // struct, which C++ doesn't allow.
  Field<::Animator> Animator{this, "Animator"};
};

struct BottomBarMapping : AreaMapping {
  // `WithButtons` animates only what is listed here, while `Init` wires only the named fields
  // below. A new button that should do both has to be in both places.
  Fields<BarButtonMapping> Buttons{this, "Buttons"};
  Field<Object> MoreMenuHints{this, "MoreMenuHints"};
  Field<Button> StoreButton{this, "StoreButton"};
  Field<Button> BinderButton{this, "BinderButton"};
  Field<Button> DivisionsButton{this, "DivisionsButton"};
  Field<Button> RankingButton{this, "RankingButton"};
  Field<Button> RulesButton{this, "RulesButton"};
  Field<Button> TutorialVideoButton{this, "TutorialVideoButton"};
  Field<Button> MoreButton{this, "MoreButton"};
  Field<VirtualBinder::Views::BinderBox::BinderBoxMapping> BinderBox{this, "BinderBox"};
  Field<Icon> MoreButtonIcon{this, "MoreButtonIcon"};
  // Held only as sources for `MoreButtonIcon`, which takes one or the other.
  Field<Picture> ShowMoreMenuSprite{this, "ShowMoreMenuSprite"};
  Field<Picture> HideMoreMenuSprite{this, "HideMoreMenuSprite"};
};

class BottomBarView : public Qel::Mediation::Mapped<BottomBarMapping, AreaView> {
 public:
  void Init() override;
  // Only the transitions of the whole screen pass through here. `Show` and `Hide` play the bar's
  // own animator without the buttons.
  Qel::Queues::Step GetInTransition() override { return WithButtons("In"); }
  Qel::Queues::Step GetOutTransition() override { return WithButtons("Out"); }

 private:
  Qel::Queues::Step WithButtons(const std::string& state);
  void OnMoreMenu(bool isOpen);
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
  // Changed only by the two menu signals. It starts false because `MoreMenuMediator` starts with
  // its menu hidden.
  bool inMoreMenu = false;
};

struct MissionsMenuMapping : AreaMapping {
  Field<DailyTasks::Views::DailyTasksBoxMapping> DailyTasksBox{this, "DailyTasksBox"};
  Field<Button> Backdrop{this, "Backdrop"};
  Field<Button> Close{this, "Close"};
};
class MissionsMenuView : public Qel::Mediation::Mapped<MissionsMenuMapping, AreaView> {
 public:
  void Init() override;
};

// A menu that two signals open and close.
template <class MediatedView, Signal<> HomeSignals::* Open, Signal<> HomeSignals::* Close>
class MenuMediator : public AreaMediator<MediatedView> {
  void Init() override {
    // Switched off directly and not through `Hide`, which would play "Out" first and leave the
    // menu visible for that time.
    this->View->SetShown(false);
    // `this->` is needed because the base class depends on the template parameter. For the more
    // menu, `(*this->Signals).*Open` is `Signals->ShowMoreMenu`.
    this->listeners.Register((*this->Signals).*Open, [this] { this->View->Show(); })
        .Register((*this->Signals).*Close, [this] { this->View->Hide(); });
  }
};
using MoreMenuMediator = MenuMediator<MoreMenuView, &HomeSignals::ShowMoreMenu, &HomeSignals::HideMoreMenu>;
using MissionsMenuMediator =
    MenuMediator<MissionsMenuView, &HomeSignals::ShowMissionsMenu, &HomeSignals::HideMissionsMenu>;

}  // namespace MainMenu::Views
