/*
 * Declares the popup with its parts, its mediator and the presenter that opens it. The presenter
 * creates the view and calls Show; from then on the mediator calls Show again for each new state
 * and each beat. Closing goes from a button through HideSignal to the mediator and back to Hide. A
 * popup that has been hidden is not used again, so the presenter has to ask IsHiding before it
 * reuses one.
 */
#pragma once

#include "core/views/popups/PopupMotion.h"
#include "engine/mediation/Mapped.h"
#include "engine/render/Icon.h"
#include "engine/render/Poster.h"
#include "engine/runtime/EngineBeat.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "meta/weeklychallenge/IWeeklyChallengeController.h"
#include "meta/weeklychallenge/ProgressView.h"

// The whole challenge. It opens from the box at home, and by itself when the server has something new to show.
namespace WeeklyChallenge::Views {

// Holds all the pictures to choose from beside the two images that show them. Fields ending in H2H
// are for head to head, and those ending in Classic serve the other modes too.
struct DecorationMapping : Qel::Mediation::ViewMapping {
  Field<Poster> GameModeImage{this, "GameModeImage"};
  Field<Picture> ModeGeneric{this, "ModeGeneric"};
  Field<Picture> ModeClassic{this, "ModeClassic"};
  Field<Picture> ModeHeadToHead{this, "ModeHeadToHead"};
  Field<Icon> ChallengeTypeImage{this, "ChallengeTypeImage"};
  Field<Picture> TypeUnlockCards{this, "TypeUnlockCards"};
  // Has no variants, as this type looks the same in each mode.
  Field<Picture> TypeMatchEvents{this, "TypeMatchEvents"};
  Field<Picture> TypeAscendLevelsClassic{this, "TypeAscendLevelsClassic"};
  Field<Picture> TypeWinMatchesAiClassic{this, "TypeWinMatchesAiClassic"};
  Field<Picture> TypeWinMatches1vs1Classic{this, "TypeWinMatches1vs1Classic"};
  Field<Picture> TypeChallengeFriendsClassic{this, "TypeChallengeFriendsClassic"};
  Field<Picture> TypeAscendLevelsH2H{this, "TypeAscendLevelsH2H"};
  Field<Picture> TypeWinMatchesAiH2H{this, "TypeWinMatchesAiH2H"};
  Field<Picture> TypeWinMatches1vs1H2H{this, "TypeWinMatches1vs1H2H"};
  Field<Picture> TypeChallengeFriendsH2H{this, "TypeChallengeFriendsH2H"};
};
class DecorationView : public Qel::Mediation::Mapped<DecorationMapping> {
 public:
  void Render(const Models::ChallengeInfo& challenge);
};

// Adds a text to the reward layout from the missions, whose fields the base view goes on using.
struct RewardMapping : Missions::RewardMapping {
  Field<Label> RewardLabel{this, "RewardLabel"};
};
class RewardView : public Qel::Mediation::Mapped<RewardMapping, Missions::RewardView> {
 public:
  void Render(const Models::ChallengeInfo& challenge);

 private:
  Injected<Localizers::IWeeklyChallengeLocalizer> Localizer{this};
};

struct WeeklyChallengePopupMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Popup{this, "Popup"};
  Field<CanvasGroup> Backdrop{this, "Backdrop"};
  Field<Button> BackdropButton{this, "BackdropButton"};
  Field<Button> CloseButton{this, "CloseButton"};
  Field<Label> TimeLeftLabel{this, "TimeLeftLabel"};
  Field<Label> ChallengeTitle{this, "ChallengeTitle"};
  Field<Label> ChallengeDescription{this, "ChallengeDescription"};
  // Plural fields, so a layout can mark the failure or success in several places at once.
  Fields<Object> FailedIndicators{this, "FailedIndicators"};
  Fields<Object> FulfilledIndicators{this, "FulfilledIndicators"};
  Field<DecorationMapping> Decoration{this, "Decoration"};
  Field<ProgressMapping> Progress{this, "Progress"};
  Field<RewardMapping> Reward{this, "Reward"};
};
class WeeklyChallengePopupView : public Qel::Mediation::Mapped<WeeklyChallengePopupMapping> {
 public:
  // Fired by both the backdrop and the close button; the view doesn't close itself but leaves that
  // to the mediator.
  Signal<> HideSignal;

  // Has to run once before Show, which uses the views added here without testing them. The
  // mediator calls it when it registers.
  void Init();
  // Serves both for opening and for refreshing, so it must stay harmless when repeated every few
  // seconds.
  void Show(const Models::ChallengeInfo& challenge);  // hides for a challenge that isn't valid
  void Hide() { motion.Dismiss(); }                   // for good: later calls do nothing
  bool IsHiding() const { return motion.IsDismissed(); }

 private:
  // Keeps the one record of whether the popup has been dismissed; Show and IsHiding both depend on
  // it.
  Core::Views::Popups::PopupMotion motion{*this, Transition::Appearing};
  Ref<DecorationView> decorationView;
  Ref<ProgressView> progressView;
  Ref<RewardView> rewardView;
  Injected<Localizers::IWeeklyChallengeLocalizer> Localizer{this};
};

class WeeklyChallengePopupMediator : public Qel::Mediation::Mediator {
  void OnRegister() override;
  // Without this the beat and the controller, which outlive the popup, would go on calling a
  // mediator that has been removed.
  void OnRemove() override { listeners.Clear(); }
  // Reads the model anew each time, which is what lets the time left move on between two server
  // messages.
  void Refresh() { View->Show(WeeklyChallengeController->ChallengeInfo()); }

  Listeners listeners;
  Injected<WeeklyChallengePopupView> View{this};
  // Injected by beat type, since the interface alone doesn't say how often it fires.
  Injected<Qel::Timing::IBeat> SomeSecondsBeat{this, Qel::Timing::BeatType::BySomeSeconds};
  Injected<Controllers::IWeeklyChallengeController> WeeklyChallengeController{this};
};

class WeeklyChallengePopupPresenter : public Service {
 public:
  void Show();  // opens the popup, or refreshes the one that is open

 private:
  // Empty before the first Show. Afterwards it may refer to a popup that is closing, so being set
  // is not enough to reuse it.
  Ref<WeeklyChallengePopupView> view;
  Injected<Controllers::IWeeklyChallengeController> WeeklyChallengeController{this};
};

}  // namespace WeeklyChallenge::Views
