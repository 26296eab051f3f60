/*
 * Runs a knock-out as a state machine over a flat tree of slots. Once the cup has started, moves
 * that change who is in, present or ready end in `Proceed`, which settles walkovers, finds the
 * current round and advances the stage. `Promote` copies a winner's place upward, so an entrant
 * may stand in several slots, and the last of them tells how far he came. The caller keeps the
 * clock and reports that time is up through `Deadline`.
 */
#include "backend/rules/Cup.h"

#include <algorithm>

namespace Backend::Rules {

int Cup::Count() const {
  return std::ranges::count_if(entrants, [](const auto& entrant) { return entrant.has_value(); });
}

int Cup::CountLeft() const {
  return std::ranges::count_if(entrants, [](const auto& entrant) { return entrant && !entrant->outIn; });
}

bool Cup::HasHuman() const {
  return std::ranges::any_of(entrants, [](const auto& entrant) { return entrant && entrant->isHuman; });
}

// The winner's `outIn` is 0, as for someone still in, so the last slot is checked first. The place
// must be taken.
int Cup::Rank(int place) const {
  constexpr int ByRoundLost[] = {0, 5, 3, 2};
  return slots.back().entrant == place ? 1 : ByRoundLost[entrants[place]->outIn];
}

int Cup::SlotOf(int place) const {
  // Searches from the top, because lower slots keep their entrants after a promotion. The place
  // must have joined.
  int slot = Slots - 1;
  while (slots[slot].entrant != place) --slot;
  return slot;
}

int Cup::NextTie(int place) const { return SlotOf(place) / 2; }
int Cup::OpponentOf(int place) const { return slots[SlotOf(place) ^ 1].entrant; }

void Cup::Join(int place, bool isHuman) {
  if (stage != Stage::Open || entrants[place]) return;
  entrants[place] = Entrant{.isHuman = isHuman};
  slots[place].entrant = place;
}

void Cup::Withdraw(int place) {
  if (stage != Stage::Open) return;
  entrants[place].reset();
  slots[place] = {};
}

void Cup::Start(bool withLineups) {
  if (stage != Stage::Open || Count() < Places) return;
  for (auto& entrant : entrants) entrant->owesLineup = withLineups && entrant->isHuman;
  stage = Stage::Lineups;
  round = 1;
  Proceed();
}

void Cup::HandInLineup(int place) {
  entrants[place]->owesLineup = false;
  Proceed();
}

void Cup::SetPresent(int place, bool isPresent) {
  entrants[place]->isPresent = isPresent;
  Proceed();
}

bool Cup::Surrender(int place) {
  if (stage == Stage::Open || Rank(place) || IsRunning(NextTie(place))) return false;
  entrants[place]->hasSurrendered = true;
  entrants[place]->outIn = RoundOf(NextTie(place));
  // The opponent may not be known yet, so the flag waits on the slot until `Proceed` can settle
  // the tie.
  slots[SlotOf(place)].lost = true;
  Proceed();
  return true;
}

void Cup::Score(int tie, const std::array<int, 2>& goals) {
  if (!IsRunning(tie)) return;
  for (const int side : {0, 1}) slots[2 * tie + side].score = goals[side];
}

void Cup::Decide(int tie, const Result& result) {
  if (!IsRunning(tie)) return;
  Score(tie, result.goals);
  // -1 ranks below any real score: at 3:0 with side 0 giving up, -1 against 0 sends side 1 on. If
  // both gave up they are level, and `drawGoesTo` decides.
  const auto standing = [&](int side) { return result.gaveUp[side] ? -1 : result.goals[side]; };
  Promote(tie, standing(0) == standing(1) ? result.drawGoesTo : standing(1) > standing(0));
  Proceed();
}

void Cup::Deadline() {
  // This test comes first, or one call would carry `Gathering` straight through to `Playing`.
  if (stage == Stage::Countdown) stage = Stage::Playing;
  if (stage == Stage::Gathering) stage = Stage::Countdown;
}

void Cup::Promote(int tie, int side) {
  Slot &winner = slots[2 * tie + side], &loser = slots[2 * tie + 1 - side];
  winner.won = loser.lost = true;
  entrants[loser.entrant]->outIn = RoundOf(tie);
  slots[Places + tie].entrant = winner.entrant;
}

// Scans the slots upward, because a promotion fills a higher slot that the same pass still
// reaches, so walkovers in successive rounds settle in one call.
void Cup::Proceed() {
  if (stage == Stage::Open) return;
  // Whoever has surrendered loses his tie as soon as his opponent is known.
  for (int slot = 0; slot < Slots - 1; ++slot)
    if (slots[slot].lost && !IsDecided(slot / 2) && slots[slot ^ 1].entrant != Nobody)
      Promote(slot / 2, 1 - slot % 2);
  if (IsDecided(Final)) {
    stage = Stage::Over;
    // A walkover can decide the final while `round` is still 2, when a finalist gave up before the
    // other semi-final ended.
    round = Rounds;
    return;
  }

  const auto waitsFor = [this](const auto& isLate) {
    return std::ranges::any_of(entrants,
                               [&](const auto& entrant) { return !entrant->outIn && isLate(*entrant); });
  };
  if (stage == Stage::Lineups) {
    if (waitsFor([](const Entrant& entrant) { return entrant.owesLineup; })) return;
    stage = Stage::Gathering;
  }
  int firstOpen = 0;
  while (IsDecided(firstOpen)) ++firstOpen;
  // `isPresent` carries over into a new round, so if everyone is there, `Gathering` gives way to
  // `Countdown` at once.
  if (round != RoundOf(firstOpen)) stage = Stage::Gathering;
  round = RoundOf(firstOpen);
  if (stage == Stage::Gathering && !waitsFor([](const Entrant& entrant) { return !entrant.isPresent; }))
    stage = Stage::Countdown;
}

}  // namespace Backend::Rules
