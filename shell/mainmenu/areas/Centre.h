/*
 * Declares the mappings, views and mediators of the classic column, the missions corner and the
 * logo. The classic column contains the code box, which is a sub-section with a mediator of its
 * own and not an area. The other views build on `AreaView` and so take their showing, hiding and
 * transitions from it. The missions corner also has a mediator, which follows the signals of the
 * missions menu.
 */
#pragma once

#include "engine/mediation/Mapped.h"
#include "engine/render/Label.h"
#include "framework/sections/ISwitcher.h"
#include "meta/dailytasks/DailyTasksBox.h"
#include "meta/onboarding/IOnboardingController.h"
#include "meta/weeklychallenge/WeeklyChallengeBox.h"
#include "shell/mainmenu/areas/AreaView.h"
#include "shop/codes/IPrefilledCodeController.h"
#include "tournament/cups/views/CupsReminderBox.h"

// The column beside the posters, and the logo.
namespace MainMenu::Views {

struct PrefillCodeMapping : Qel::Mediation::ViewMapping {
  Field<Label> CodeLabel{this, "CodeLabel"};
  Field<Button> UseButton{this, "UseButton"};
};

// A code that waits to be redeemed.
class PrefillCodeView
    : public Qel::Mediation::Mapped<PrefillCodeMapping, Qel::Sections::ViewBased::SubSectionView> {
 public:
  // Stays between this view and its mediator, unlike the buttons that dispatch `HomeSignals`,
  // because the code has to be fetched before the screen can be switched.
  Signal<> UseSignal;
  void Init() override {}
  void PostConstruct() override;
  void Fill(const std::string& code);  // an empty one hides the box
};
class PrefillCodeMediator : public Qel::Sections::ViewBased::SubSectionMediator {
  void Init() override;
  // Fills the box without waiting for a signal, so a code that was there beforehand is shown too.
  void Prepare() override { Fill(); }
  void Fill();
  void Use();
  Injected<PrefillCodeView> View{this};
  Injected<Codes::Controllers::IPrefilledCodeController> PrefilledCodeController{this};
  Injected<::Onboarding::Controllers::IOnboardingController> OnboardingController{this};
  Injected<Qel::Sections::ISwitcher> Switcher{this};
};

// Derives from `AreaMapping` for the optional animator, which the area's transitions look up.
struct ClassicCenterMapping : AreaMapping {
  Field<PrefillCodeMapping> PrefillCode{this, "PrefillCode", Optional};
  Field<Button> ActivateCardsButton{this, "ActivateCardsButton"};
  Field<Button> LineupsButton{this, "LineupsButton"};
  Field<Button> ConnectButton{this, "ConnectButton"};
  Field<Object> GuestContentHolder{this, "GuestContentHolder"};
  Field<Object> NotGuestContentHolder{this, "NotGuestContentHolder"};
};
class ClassicCenterView : public Qel::Mediation::Mapped<ClassicCenterMapping, AreaView> {
 public:
  void Init() override;

 private:
  Injected<Core::Controllers::IUserController> UserController{this};
};

struct MissionsCornerMapping : AreaMapping {
  Field<Button> ShowMissionsButton{this, "ShowMissionsButton"};
  Field<DailyTasks::Views::DailyTasksBoxMapping> DailyMissionsProgress{this, "DailyMissionsProgress"};
  // This holder is what goes inactive while the missions menu is open. The box's own field isn't
  // touched.
  Field<Object> WeeklyChallengeHolder{this, "WeeklyChallengeHolder"};
  Field<WeeklyChallenge::Views::WeeklyChallengeBoxMapping> WeeklyChallengeBox{this, "WeeklyChallengeBox"};
  Field<Tournament::Views::CupsReminder::CupsReminderBoxMapping> CupsReminder{this, "CupsReminder"};
};
class MissionsCornerView : public Qel::Mediation::Mapped<MissionsCornerMapping, AreaView> {
 public:
  void Init() override;
  // Affects the button, the daily progress and the weekly challenge together. The cups reminder
  // stays as it is.
  void ActivateMissionsButton(bool active);
};
class MissionsCornerMediator : public AreaMediator<MissionsCornerView> {
  void Init() override;
};

struct LogoMapping : AreaMapping {};
// Adds nothing to `AreaView`, but gives the logo a type of its own by which it can be added or
// injected.
class LogoView : public AreaView {};

}  // namespace MainMenu::Views
