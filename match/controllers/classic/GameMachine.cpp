/*
 * Fills the states of a classic match from server payloads and sets up the machine's roots.
 * `FindState` picks the state for a required action and updates it before handing it back, so its
 * data is in place when the state is entered. The pick states pass the same payload on to
 * `CountdownState::Update`, which reads the clock from it.
 */
#include "match/controllers/classic/GameMachine.h"

namespace Match::Controllers::Classic {
namespace States {

void CountdownState::Update(const ApiObject& data) {
  if (const auto* cd = data.Get("cd").If<ApiObject>()) {
    Countdown->Update(*cd);
  } else {
    // A payload without `cd` drops the former clock. `PickCard` and `PickOpponentCard` rely on
    // this: their `Exit` is an `Update` with an empty payload.
    Countdown->Clear(true);
  }
}

void Playing::PickCard::Update(const ApiObject& data) {
  RestrictedAoD = data.Get("restricted_aod").TextOr("");
  CanSubstitute = data.Get("can_substitute").If<bool>().value_or(false);
  CountdownState::Update(data);
}

void Playing::PickAoD::Update(const ApiObject& data) {
  Info.Update(data);
  CountdownState::Update(data);
}

void Playing::PickAoD::Exit() {
  Info.Clear();
  EffectInfo.Clear(true);
  CountdownState::Exit();
}

void Playing::PickOpponentCard::Update(const ApiObject& data) {
  Type = data.Get("type").TextOr("");
  CountdownState::Update(data);
}

void EvalRegular::Update(const ApiObject& data) {
  // Parts that the message lacks keep what they had, so one with only a `result` leaves setup and
  // reveals alone.
  if (const auto* setup = data.Get("setup").If<ApiObject>()) Setup.Update(*setup);
  if (const auto* result = data.Get("result").If<ApiObject>()) Result.Update(*result);
  if (const auto* steps = data.Get("reveal").If<Qel::Remote::ApiCollection>()) Reveals.Fill(*steps);
}

void EvalRegular::Exit() {
  Setup.Clear(true);
  Reveals.Clear();
  Result.Clear(true);
}

int EvalRegular::Lead() const {
  const auto last = Reveals.Last();
  // The last step holds the final sums, and each team's sum is read for the letter it played
  // itself: 12 against 9 gives 3, whichever side is ahead. Without steps, or with one team's sum
  // missing, the lead is 0.
  const auto* sums = last ? last->sums_up_to() : nullptr;
  if (!sums || !sums->team_a || !sums->team_b) return 0;
  return std::abs(sums->team_a->ForType(Setup.team_a_used_aod()) -
                  sums->team_b->ForType(Setup.team_b_used_aod()));
}

void Finished::Update(const ApiObject& data) {
  // Cleared first, or values that the new result leaves out would stay from an earlier one.
  FinishedModel->Clear(true);
  FinishedModel->Update(data);
}

}  // namespace States

GameMachine::GameMachine() {
  // Only the roots are named here; the other states hang below `Playing`, directly or through
  // `Turn` and `Eval`.
  for (const auto& root : List<Qel::States::StatePtr>{Finished, Initialized, Prepared, Reset, Playing})
    AddState(root);
}

Qel::States::StatePtr GameMachine::FindState(const ApiObject& requiredAction) {
  const std::pair<const char*, std::shared_ptr<States::CountdownState>> picks[] = {
      {"pick_card", OwnPickCard},
      {"pick_aod", OwnPickAoD},
      {"pick_penalty_shooter", OwnPickPenaltyShooter},
      {"pick_opponent_card", OwnPickOpponentCard}};
  // The order of the table decides: the first key that holds an object wins, and the later ones
  // are not read.
  for (const auto& [key, state] : picks) {
    if (const auto* data = requiredAction.Get(key).If<ApiObject>()) {
      state->Update(*data);
      return state;
    }
  }
  return Turn;
}

}  // namespace Match::Controllers::Classic
