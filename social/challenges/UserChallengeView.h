#pragma once

#include "core/controllers/RealtimeControllers.h"
#include "engine/mediation/Mapped.h"
#include "engine/ui/Button.h"
#include "framework/i18n/IBabel.h"
#include "framework/selectionpopup/ISelectionPopup.h"
#include "social/challenges/Controller.h"

namespace UserChallenges::Views {

// If this holds a match configuration, the button challenges with it at once instead of asking for the mode.
class UserChallengePreparer {
 public:
  std::shared_ptr<Core::Models::MatchConfig> Config;
  void Configure(std::shared_ptr<Core::Models::MatchConfig> config) { Config = std::move(config); }
  void Reset() { Config.reset(); }
};

struct UserChallengeMapping : Qel::Mediation::ViewMapping {
  Field<Button> ChallengeUserButton{this, "ChallengeUserButton"};
  // Hidden for a player who can't be challenged. Without this holder the button is disabled instead.
  Field<Object> ChallengeItemHolder{this, "ChallengeItemHolder", Optional};
};

// The button in a player's row that challenges him.
class UserChallengeView : public Qel::Mediation::Mapped<UserChallengeMapping> {
 public:
  Signal<std::shared_ptr<Core::Models::User>> UpdateChallengeeSignal;
  Signal<> ChallengeSignal;

  void PostConstruct() override;
  void UpdateChallengee(const std::shared_ptr<Core::Models::User>& user) {
    UpdateChallengeeSignal.Dispatch(user);
  }
  void UpdateChallengeState(bool isChallengable);
};

class UserChallengeMediator : public Qel::Mediation::Mediator {
  void OnRegister() override;
  void OnChallengee(const std::shared_ptr<Core::Models::User>& user);
  void OnChallenge();
  void AskForKind();

  std::shared_ptr<Core::Models::User> currentUser;
  Injected<UserChallengeView> View{this};
  Injected<Controllers::IUserChallengeController> Controller{this};
  Injected<UserChallengePreparer> Preparer{this};
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
  Injected<Core::Controllers::IUserController> UserController{this};
  Injected<Qel::SelectionPopup::ISelectionPopup> SelectionPopup{this};
  Injected<Qel::I18n::IBabel> Babel{this};
};

}  // namespace UserChallenges::Views
