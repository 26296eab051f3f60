/*
 * Declares the penalty dialog in layers: the mediator hands the state to FoulRoundEvalView, which
 * runs the timeline and gives each side to a TeamView, which in turn fills the card, the goal
 * matrix and the user. Init has to come before Perform, which relies on the outcome that Init has
 * stored. The signal leads back from the end of the timeline to the mediator.
 */
#pragma once

#include "cards/shared/views/FlatCards.h"
#include "cards/shared/views/GoalMatrix.h"
#include "core/services/ICardRepository.h"
#include "core/views/users/UserItemView.h"
#include "engine/mediation/Mapped.h"
#include "match/views/classic/base/GameMediator.h"
#include "match/views/classic/dialogs/DialogView.h"

// A penalty is played back: where the taker shoots, what the keeper covers, and whether it is in.
namespace Match::Views::Classic::Dialogs::FoulRoundEval {

struct TeamMapping : Qel::Mediation::ViewMapping {
  Field<Shared::Views::Card2D::Card2DMapping> PlayerCard{this, "PlayerCard"};
  Field<Shared::Views::GoalMatrix::GoalMatrixMapping> GoalMatrix{this, "GoalMatrix"};
  Field<Core::Views::Users::UserItemMapping> UserItem{this, "UserItem"};
};

class TeamView : public Qel::Mediation::Mapped<TeamMapping> {
 public:
  void PostConstruct() override;
  void Init(const Models::FoulEvalResult::Side& side, const Models::UserList& users);  // or none
  void Perform();  // the winner hops, the loser fades

 private:
  Ref<Shared::Views::Card2D::Card2DView> cardView;
  Ref<Shared::Views::GoalMatrix::GoalMatrixView> goalMatrix;
  Ref<Core::Views::Users::UserItemView> userItem;
  // Kept so that Init can bring it to its end before the card is used again.
  Tween reaction;
  // Stays false for an empty side, which then fades like a loser.
  bool won = false;
  Injected<Core::Services::ICardRepository> CardRepository{this};
};

struct FoulRoundEvalMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Panel{this, "Panel"};
  Field<CanvasGroup> GoalWidget{this, "GoalWidget"};
  Field<Object> Scored{this, "Scored"}, Conceded{this, "Conceded"};  // the goal, as the viewer sees it
  Field<CanvasGroup> NoGoalWidget{this, "NoGoalWidget"};
  Field<TeamMapping> TeamA{this, "TeamA"};
  Field<TeamMapping> TeamB{this, "TeamB"};
};

class FoulRoundEvalView : public DialogView<FoulRoundEvalMapping> {
 public:
  // Dispatched at the end of a playback. One that Hide or another Show has stopped doesn't get
  // that far.
  Signal<> AnimationsDoneSignal;

  void PostConstruct() override;
  void Show(const Models::FoulEvalResult& result, const Models::UserList& users, const std::string& viewer);

 private:
  Routine Play(bool wasGoal, bool viewerHasLost);

  Ref<TeamView> teamA, teamB;
  // Filled in PostConstruct, which therefore has to run before Show.
  std::optional<Qel::UI::Animation::Pop> goal, noGoal;
};

class FoulRoundEvalMediator : public Base::GameMediator {
  void OnMatchReady() override;
  Injected<FoulRoundEvalView> View{this};
};

}  // namespace Match::Views::Classic::Dialogs::FoulRoundEval
