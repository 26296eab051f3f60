/*
 * Forms the editor screen from a view and a mediator. EditOrCreateView builds the parts, moves the
 * camera and raises the world signals. EditOrCreateMediator links the signals to the controller
 * and the world resolver, and decides when the visit is over. It hears of edits through the shared
 * EditOrCreateSignals.
 */
#pragma once

#include "collection/lineups/views/AddonCards.h"
#include "collection/lineups/views/Field.h"
#include "collection/lineups/views/Panels.h"
#include "core/services/HostServices.h"
#include "engine/mediation/Mapped.h"
#include "framework/camerahelper/CameraMan.h"
#include "framework/sections/viewbased/SectionRealtimeMediator.h"
#include "meta/onboarding/IOnboardingController.h"
#include "tournament/cups/views/CupsReminderBox.h"

// The screen on which one line-up is built. Its parts all draw from the controller's one `EditLineup`.
namespace Lineups::Views {

inline constexpr const char* EditorSection = "EditOrCreateLineup";
void OpenEditor(Qel::Sections::ISwitcher& switcher, Controllers::IEditOrCreateLineupController& controller,
                Models::EditOrCreatePayload payload);

// `::Field` names the global template, because this mapping has a member called Field itself.
struct EditOrCreateMapping : Qel::Mediation::ViewMapping {
  ::Field<CanvasGroup> Dialog{this, "Dialog"};
  ::Field<Edit::LineupInfoMapping> LineupInfo{this, "LineupInfo"};
  ::Field<Edit::FieldMapping> Field{this, "Field"};
  ::Field<Edit::LineupStatsMapping> Stats{this, "Stats"};
  ::Field<Edit::ValidationMessageMapping> ValidationMessage{this, "ValidationMessage"};
  ::Field<Edit::AutocompleteMapping> Autocomplete{this, "Autocomplete"};
  ::Field<Edit::CountdownMapping> Countdown{this, "Countdown"};
  ::Field<Edit::AddonCardsMapping> AddonCards{this, "AddonCards"};
  ::Field<Object> WorldSwitchHolder{this, "WorldSwitchHolder"};
  ::Field<Button> ToClassicWorldButton{this, "ToClassicWorldButton"},
      ToRealityWorldButton{this, "ToRealityWorldButton"};
  ::Field<Object> ScreenshotButtonConfig{this, "ScreenshotButtonConfig"};
  ::Field<Tournament::Views::CupsReminder::CupsReminderBoxMapping> CupsReminder{this, "CupsReminder"};
};

class EditOrCreateView
    : public Qel::Mediation::Mapped<EditOrCreateMapping, Qel::Sections::ViewBased::SectionView> {
 public:
  // Raised by the two world buttons. The mediator passes them to the world resolver, whose
  // ChangeSignal leads back to ShowWorld.
  Signal<> ToClassicWorldSignal, ToRealityWorldSignal;

  void Init() override;
  Qel::Queues::Step GetInTransition() override;
  Qel::Queues::Step GetOutTransition() override;
  void SetRestricted(bool isRestricted);  // no way out but to save
  // Offers the button to the other world, so one of the two is active at a time.
  void ShowWorld(bool inReality);

 private:
  Injected<Qel::CameraHelper::CameraMan> CameraMan{this};
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
  Injected<Onboarding::Controllers::IOnboardingController> OnboardingController{this};
  // Kept because SetRestricted needs it, so Init must have run before that.
  Ref<Edit::LineupInfoView> lineupInfo;
};

class EditOrCreateMediator : public Qel::Sections::ViewBased::SectionRealtimeMediator {
  void Init(const Value& data) override;
  void Activate() override;
  // Covers a screen that goes without Leave; after Leave it has no effect.
  void Deactivate() override { EndVisit(); }
  void Cleanup() override;

  void Save();
  // Saves a ready line-up unless a save is running, then leaves without waiting for the answer.
  void OnForceLeave();
  void Leave();
  void EndVisit();

  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Core::Services::ICardBoostContextProvider> CardBoostContextProvider{this};
  Injected<Controllers::IEditOrCreateLineupController> Controller{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
  Injected<Core::Services::IWorldResolver> WorldResolver{this};
  Injected<Edit::EditOrCreateSignals> Signals{this};
  Injected<EditOrCreateView> View{this};
  // Copied in Init. IsCupLineup still counts at a forced leave, where it suppresses the message.
  Models::EditOrCreatePayload payload;
  // isReady is set by the first line-up and stays set. isSaving tells this visit's save from an
  // earlier one and drops on an error. hasEnded turns true once and bars a second ending.
  bool isReady = false, isSaving = false, hasEnded = false;  // of this visit
};

}  // namespace Lineups::Views
