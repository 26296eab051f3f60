/*
 * Shows the newest challenge in a popup and turns the player's answer into a signal that carries
 * its uid. UpdateChallenges renders when the last uid in the list differs from the one on display,
 * and hides the popup when the list is empty. Both the buttons and the question dialog end in
 * Answer, which clears the uid before it dispatches. ChallengeMediator receives the signals: a
 * refusal goes to the controller, while an acceptance finds the challenge in the list and switches
 * to its room.
 */
#pragma once

#include "cards/shared/services/Overlays.h"
#include "core/controllers/RealtimeControllers.h"
#include "core/localizers/ITypeLocalizer.h"
#include "core/views/users/UserItemView.h"
#include "core/views/users/UserLevelView.h"
#include "engine/mediation/Mapped.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/i18n/IBabel.h"
#include "framework/sections/ISwitcher.h"
#include "framework/ui/animation/CanvasGroupAnimations.h"
#include "social/challenges/Controller.h"

namespace UserChallenges::Views {

// These signals carry the uid of the challenge.
struct ChallengeSignals {
  Signal<std::string> AcceptChallenge, RefuseChallenge;
};

struct ChallengeMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Popup{this, "Popup"};
  Field<Button> AcceptButton{this, "AcceptButton"}, RefuseButton{this, "RefuseButton"};
  Field<Core::Views::Users::UserItemMapping> ChallengerItem{this, "ChallengerItem"};
  Field<Label> ChallengerInfo{this, "ChallengerInfo"}, OpenChallengesInfo{this, "OpenChallengesInfo"};
  Field<Object> OpenChallengesBubble{this, "OpenChallengesBubble"};
  Field<Object> Type30RandomWithClassic{this, "Type30RandomWithClassic"};
  Field<Object> Type30RandomWithoutClassic{this, "Type30RandomWithoutClassic"};
  Field<Core::Views::Users::GameModeMapping> GameMode{this, "GameMode"};
  Field<Label> GameTypeText{this, "GameTypeText"};
  Field<Core::Views::Users::UserLevelMapping> UserLevel{this, "UserLevel"};
  // Stands in for the notice while a dialog hides it.
  Field<Button> Reminder{this, "Reminder"};
  Field<Core::Views::Users::UserItemMapping> ReminderUser{this, "ReminderUser"};
};

// The notice of the newest challenge to the player. The screen below it can still be used.
class ChallengeView : public Qel::Mediation::Mapped<ChallengeMapping> {
 public:
  void PostConstruct() override;
  void Update() override;
  void UpdateChallenges(const Models::ChallengeList& challenges);
  void Hide();

 private:
  void Render(const Models::MatchChallengeItem& challenge);
  void Answer(Signal<std::string>& signal);
  void AskForAnswer();

  // Empty while no challenge is on display. Hide clears it, so the same challenge is rendered anew
  // if it comes back.
  std::string currentChallengeUid;
  // Lives as long as the open question may be answered. Resetting it makes the popup obsolete, so
  // a late answer can't reach a newer challenge.
  std::optional<Lifetime> question;
  // The draw order version at the last check. Update looks for a covering dialog again once this
  // has changed.
  std::uint64_t seenOrder = 0;
  // Empty until PostConstruct, so UpdateChallenges and Hide must come after it.
  std::optional<Qel::UI::Animation::Pop> pop;
  Ref<Core::Views::Users::UserItemView> challenger, reminder;
  Ref<Core::Views::Users::GameModeView> gameMode;
  Ref<Core::Views::Users::UserLevelView> userLevel;
  Injected<ChallengeSignals> Signals{this};
  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Core::Localizers::ITypeLocalizer> TypeLocalizer{this};
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
  Injected<Shared::Services::Overlay::ILightboxOverlay> Lightbox{this};
};

class ChallengeMediator : public Qel::Mediation::Mediator {
  void OnRegister() override;
  // Does nothing if the challenge has left the list by the time of the tap.
  void Accept(const std::string& uid);

  Injected<ChallengeSignals> Signals{this};
  Injected<Controllers::IUserChallengeController> Controller{this};
  Injected<Qel::Sections::ISwitcher> Switcher{this};
};

}  // namespace UserChallenges::Views
