/*
 * Shows the hint for the player's current pick, with its clock and, where a step can be taken
 * back, a cancel button. Two sources drive the view independently: the states of the controller
 * show and hide it together with the countdown, and the own store supplies the texts and letters.
 * A click on cancel sends the action remembered with the last text back to the store, whose change
 * then renders the next hint.
 */
#include "match/views/classic/hud/RequiredAction.h"

#include "framework/ui/UIHelper.h"

namespace Match::Views::Classic::Hud {

void RequiredActionView::PostConstruct() {
  fade.emplace(*ui->Widget);
  alert = ui->Countdown->GetObject().Add<Shared::Behaviours::CountdownAlert>();
  // A default state has no pick in it, so the labels start out empty instead of with the text from
  // the layout.
  RenderInfo({});
  UIHelper::DetectClick(*ui->CancelButton, {lifetime, [this] {
                                              // The button may be clicked while no action is held,
                                              // for instance during the fade after Hide(); such a
                                              // click is ignored.
                                              if (cancelAction) CancelSignal.Dispatch(*cancelAction);
                                            }});
}

void RequiredActionView::Show(const std::shared_ptr<Core::Models::Countdown>& countdown) {
  ui->Countdown->Init(countdown);
  alert->SetEnabled(true);
  fade->Set(true);
}

// The action is dropped at once, because the widget stays on the screen while it fades out.
void RequiredActionView::Hide() {
  cancelAction.reset();
  alert->SetEnabled(false);
  fade->Out(false);
}

// The order of the branches matters. A pending substitution comes before the card picks, and a
// card lifted from the bench before the plain pick: IsPicking is true for both of these, so the
// plain text would otherwise hide the one about the substitution. Only the pending substitution
// and the AoD pick hand over an action to cancel with.
void RequiredActionView::RenderInfo(const Stores::GameState& state) {
  const auto& texts = *Localizer;
  RenderLetters(state);
  if (state.Substitute.IsPending()) {
    using enum Localizers::SubstituteStep;
    Say(texts.SubstituteTitle(), texts.SubstituteInfo(state.Substitute.IsPickingIn() ? In : To),
        Actions::Game::AbortPickSubstitute{});
  } else if (state.PickCard.IsPicking && state.PickCard.LiftedFromBench) {
    using enum Localizers::SubstituteStep;
    Say(texts.SubstituteTitle(), texts.SubstituteInfo(state.PickCard.CanSubstitute ? Out : Spent));
  } else if (state.PickCard.IsPicking) {
    Say(texts.PickCardTitle(), texts.PickCardInfo(state.PickCard.RestrictedCardValueType));
  } else if (state.PickPenaltyShooter.IsPicking) {
    Say(texts.PickPenaltyShooterTitle(), texts.PickPenaltyShooterInfo());
  } else if (state.PickAod.IsPicking) {
    const Stores::PickAodInfo& pick = state.PickAod;
    Say(texts.PickAodTitle(), texts.PickAodInfo(pick.RestrictedCardValueType, pick.Addons.NotFulfilledType()),
        Actions::Game::AbortPickCardValueType{});
  } else if (const auto& scout = state.PickOpponentCard; scout.IsPicking) {
    Say(texts.PickOpponentCardTitle(scout.Type), texts.PickOpponentCardInfo(scout.Type));
  } else {
    ui->TitleLabel->SetText("");
    ui->InfoLabel->SetText("");
    cancelAction.reset();
  }
}

// An empty restriction means that each letter may be played, and only All is lit. With a card from
// the bench and no restriction the row is hidden; with the same card and a restriction to ATTACK
// it stays, showing Attack alone, since the player must still know the limit.
void RequiredActionView::RenderLetters(const Stores::GameState& state) {
  using Core::Models::CardValueType;
  const Stores::PickCardInfo& pick = state.PickCard;
  const bool isFree = pick.RestrictedCardValueType.empty();
  auto& letters = *ui->CardValueTypeIndicator;
  // The hint shares its row with the substitution, so there is room for only one text.
  letters.SetActiveSelf(pick.IsPicking &&
                        !(isFree && (state.Substitute.IsPending() || pick.LiftedFromBench)));
  letters.All->SetActive(isFree);
  letters.Attack->SetActive(pick.RestrictedCardValueType == CardValueType::ATTACK);
  letters.Defense->SetActive(pick.RestrictedCardValueType == CardValueType::DEFENSE);
  letters.GameControl->SetActive(pick.RestrictedCardValueType == CardValueType::GAME_CONTROL);
}

// Called without an action, this also clears the one of the step before, so a hidden button can't
// leave an outdated action behind.
void RequiredActionView::Say(const std::string& title, const std::string& info,
                             std::optional<Actions::Game::GameAction> cancel) {
  ui->TitleLabel->SetText(title);
  ui->InfoLabel->SetText(info);
  ui->CancelHolder->SetActive(cancel.has_value());
  cancelAction = std::move(cancel);
}

// The four picks are handled alike through their common base, which gives each its countdown and
// its signals.
void RequiredActionMediator::OnMatchReady() {
  const auto& states = GameController->States;
  const std::shared_ptr<Controllers::Classic::States::CountdownState> picks[] = {
      states.OwnPickCard, states.OwnPickAoD, states.OwnPickPenaltyShooter, states.OwnPickOpponentCard};
  // The pointer to the countdown is copied once, here. A state must restart that same object; if
  // it made a new one, the view would go on showing the old.
  for (const auto& pick : picks) {
    // A repeated request stops the clock while the opponent is away, and starts it again.
    listeners.Register(pick->EnterOrReenterSignal,
                       [this, countdown = pick->Countdown] { View->Show(countdown); });
    ListenTo(pick, {}, [this] { View->Hide(); });
  }
  // The texts follow the store and not the states, because a hint also changes within one state,
  // as when a card is lifted from the bench.
  listeners.Register(Store->ChangeSignal, [this] { View->RenderInfo(Store->State()); })
      .Register(View->CancelSignal,
                [this](const Actions::Game::GameAction& action) { Store->Dispatch(action); });
}

}  // namespace Match::Views::Classic::Hud
