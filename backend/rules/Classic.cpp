/*
 * Plays a match as a state machine: both line-ups become sides, after which phases that show
 * something alternate with phases that wait for a move. Make checks a move against the current
 * phase and applies it, while GoOn settles what is being shown and picks the next phase. A duel
 * takes the leader's pick, then the answer; both picks stay stored until the duel is settled.
 * Cards leave the field once played, so every later check works on what is left. SeenBy copies the
 * whole game and blanks out the other side's secrets.
 */
#include "backend/rules/Classic.h"

#include <algorithm>
#include <utility>

namespace Backend::Rules::Classic {

namespace {

// The widest leads, inclusive, at which a win still turns into a foul.
constexpr int WidestFoul = 8, WidestDoubleFoul = 2;
constexpr std::string_view CardTypes[] = {"", "modification", "action"};  // of each kind of add-on

Side SideOf(const Team& team) {
  const Lineup& lineup = team.lineup;
  Side side{.trainer = lineup.addOns[TrainerEntry],
            .stadium = lineup.addOns[StadiumEntry],
            .keeper = lineup.slots[0]};
  for (int slot = 0; slot < SlotCount; ++slot) {
    Slot& entry = side.slots[slot];
    entry.card = lineup.slots[slot];
    if (entry.card == NoCard) continue;
    if (team.training.contains(entry.card)) entry.training = team.training.at(entry.card);
    for (const int addOn : lineup.addOns)
      if (FactsOf(addOn).club == FactsOf(entry.card).club)
        entry.fromClub = entry.fromClub + FactsOf(addOn).values;
  }
  for (const auto& [card, copies] : team.cards) {
    const std::string_view type = FactsOf(card).type;
    if (type == CardTypes[Modification] || type == CardTypes[Bonus])
      side.spare.insert(side.spare.end(), copies, card);
  }
  return side;
}

}  // namespace

// The test for NoCard matters, since a card without a partner would otherwise match the first
// empty slot. A partner on the bench or already played doesn't count.
int Side::PartnerSlot(int slot) const {
  const int partner = FactsOf(slots[slot].card).partner;
  for (int other = 0; partner != NoCard && other < FieldSlots; ++other)
    if (slots[other].card == partner) return other;
  return -1;
}

std::vector<int> Side::Offer(int slot, AddOn kind) const {
  std::vector<int> cards;
  if (kind == Combo) {
    if (const int partner = PartnerSlot(slot); partner >= 0) cards.push_back(slots[partner].card);
  } else if (playsLeft[kind] > 0) {
    for (const int card : spare)
      if (FactsOf(card).type == CardTypes[kind]) cards.push_back(card);
  }
  return cards;
}

// Compares with Offer, so a used-up allowance or a card that isn't spare is refused in the same
// way.
bool Side::MayAdd(int slot, const AddOns& addOns) const {
  for (const AddOn kind : AddOnKinds)
    if (addOns[kind] != NoCard && !std::ranges::count(Offer(slot, kind), addOns[kind])) return false;
  return true;
}

bool Side::MayMake(const Substitute& substitute) const {
  const auto [out, from, to] = substitute;
  const bool hasRoom = to >= 0 && to < FieldSlots && (to == out || !Holds(to));
  // The slot checks must come before the look at the bench card, as they keep its index in range.
  return substitutionsLeft > 0 && Holds(out) && Holds(from, FieldSlots, SlotCount) && hasRoom &&
         FactsOf(slots[from].card).Fits(to);
}

// Whether the target is occupied doesn't matter, because its own card can be the one that goes
// out.
bool Side::CanSubstitute() const {
  for (int from = FieldSlots; from < SlotCount; ++from)
    for (int to = 0; to < FieldSlots; ++to)
      if (substitutionsLeft > 0 && FactsOf(slots[from].card).Fits(to)) return true;
  return false;
}

Values Side::Trained(int slot) const { return FactsOf(slots[slot].card).values + slots[slot].training; }

Values Side::FromTeam(int slot) const {
  const int bonus = FactsOf(slots[slot].card).slotBonus[slot];
  return slots[slot].fromClub + Values{bonus, 0, bonus, bonus};
}

// A combo's bonus comes from the card in the slot, not from its partner, so the partner may be
// hidden.
Values Side::From(int slot, AddOn kind, int card) const {
  return kind == Combo && card != NoCard ? FactsOf(slots[slot].card).comboBonus : FactsOf(card).values;
}

Values Side::ValuesOf(int slot, const AddOns& addOns) const {
  Values values = Trained(slot) + FromTeam(slot);
  for (const AddOn kind : AddOnKinds)
    if (addOns[kind] != NoCard) values = values + From(slot, kind, addOns[kind]);
  return values;
}

// The winner's own letter decides about fouls. If seat 0 plays A and leads 50 to 45, the lead of 5
// is within 8 and seat 0 is fouled; at 50 to 41 it simply wins. With equal values the stars
// decide.
Verdict Judge(Letter letterOfA, const Values& a, const Values& b) {
  const int lead = a.For(letterOfA) - b.For(AnswerTo(letterOfA));
  if (lead == 0) return {a.stars == b.stars ? Verdict::Draw : Verdict::MoreStars, a.stars < b.stars};
  const int better = lead < 0;
  const Letter letter = better == 0 ? letterOfA : AnswerTo(letterOfA);
  if (letter == Letter::A && std::abs(lead) <= WidestFoul) return {Verdict::Foul, better};
  if (letter == Letter::G && std::abs(lead) <= WidestDoubleFoul) return {Verdict::BothFoul, better};
  return {Verdict::Higher, better};
}

Game::Game(const std::array<Team, 2>& teams, int coinWinner)
    : sides{SideOf(teams[0]), SideOf(teams[1])}, coinWinner(coinWinner) {}

std::optional<Letter> Game::RequiredLetter() const {
  const auto& lead = sides[1 - actor].pick;
  return lead ? std::optional(AnswerTo(lead->letter)) : std::nullopt;
}

// Any slot would do for the question, since only combos depend on it. Once the bonus play is used
// up, nothing is required.
bool Game::RequiresBonus() const { return round == Rounds && !sides[actor].Offer(0, Bonus).empty(); }

Verdict Game::Judged() const {
  const Play &a = *sides[0].pick, &b = *sides[1].pick;
  return Judge(a.letter, sides[0].ValuesOf(a.slot, a.addOns), sides[1].ValuesOf(b.slot, b.addOns));
}

bool Game::IsGoal() const {
  return !(FactsOf(sides[actor].slots[shownSlot].card).strike & FactsOf(sides[1 - actor].keeper).saves);
}

bool Game::Make(int seat, const Move& move) {
  return Asks(seat) && std::visit([this](const auto& made) { return Make(made); }, move);
}

bool Game::Make(const Play& play) {
  Side& side = sides[actor];
  if (phase != Phase::PickCard || !side.Holds(play.slot) || !side.MayAdd(play.slot, play.addOns))
    return false;
  if (RequiredLetter().value_or(play.letter) != play.letter) return false;
  if (RequiresBonus() && play.addOns[Bonus] == NoCard) return false;
  // From here on the move is certain to be legal. MayAdd has found each add-on among the spare
  // cards, so the erase below has something to remove.
  side.pick = play;
  side.pickedPartner = play.addOns[Combo] == NoCard ? -1 : side.PartnerSlot(play.slot);
  for (const AddOn kind : {Modification, Bonus}) {
    if (play.addOns[kind] == NoCard) continue;
    side.spare.erase(std::ranges::find(side.spare, play.addOns[kind]));
    --side.playsLeft[kind];
  }
  Enter(actor == Leader() ? Phase::PickCard : Phase::Duel, 1 - actor);
  return true;
}

bool Game::Make(const Substitute& substitute) {
  Side& side = sides[actor];
  if (phase != Phase::PickCard || !side.MayMake(substitute)) return false;
  // Emptied first, because the newcomer may take this very slot. The turn doesn't end here: the
  // same player still has to play a card.
  side.slots[substitute.out] = {};
  const Slot& entered = side.slots[substitute.to] = std::exchange(side.slots[substitute.from], {});
  --side.substitutionsLeft;
  if (substitute.to == 0) {
    side.keeper = entered.card;
    side.keeperRevealed = entered.revealed;
  }
  return true;
}

bool Game::Make(const Shoot& shoot) {
  Side &own = sides[actor], &other = sides[1 - actor];
  if (phase != Phase::PickShooter || !own.Holds(shoot.slot, 1)) return false;
  own.slots[shoot.slot].revealed = other.keeperRevealed = true;
  // The keeper may have been played already. His empty slot then stays unrevealed, while the
  // keeper field still says who faces the shot.
  other.slots[0].revealed = other.Holds(0);
  shownSlot = shoot.slot;
  phase = Phase::Penalty;
  return true;
}

bool Game::Make(const Scout& scout) {
  Side& other = sides[1 - actor];
  if (phase != Phase::PickScouted || !other.Holds(scout.slot, 0, SlotCount)) return false;
  if (other.slots[scout.slot].revealed) return false;  // he sees it already, and may choose again
  other.slots[scout.slot].revealed = true;
  other.keeperRevealed |= scout.slot == 0;
  shownSlot = scout.slot;
  phase = Phase::Scouted;
  return true;
}

void Game::GoOn() {
  switch (phase) {
    case Phase::Coin:
      if (sides[0].stadium != NoCard || sides[1].stadium != NoCard) return Enter(Phase::Stadium, 0);
      return EndRound(0);
    case Phase::Stadium:
      return EndRound(0);
    case Phase::Duel:
      return SettleDuel();
    case Phase::Penalty:
      sides[actor].score += IsGoal();
      return EndRound(0);
    case Phase::Scouted:
      // Goes on with the next seat, so nobody scouts twice: after seat 0 comes seat 1, and after
      // seat 1 the next round.
      return EndRound(actor + 1);
    default:
      return;
  }
}

void Game::Enter(Phase next, int seat) {
  phase = next;
  actor = seat;
}

void Game::SettleDuel() {
  // Must come before the loop, which clears the picks and the cards that are judged.
  const Verdict verdict = Judged();
  for (Side& side : sides) {
    side.keeperRevealed |= side.pick->slot == 0;
    side.slots[side.pick->slot] = {};
    side.pick.reset();
  }
  if (verdict.kind == Verdict::Foul) return Enter(Phase::PickShooter, verdict.better);
  sides[verdict.better].score += verdict.Scores();
  EndRound(0);
}

// After the scouting round, a seat that isn't ahead may scout. At 1:2 that is seat 0 alone, at 1:1
// seat 0 and then seat 1. At the start of the match round is 0, so this just opens round 1.
void Game::EndRound(int firstScout) {
  for (int seat = firstScout; round == ScoutingRound && seat < 2; ++seat)
    if (sides[seat].score <= sides[1 - seat].score) return Enter(Phase::PickScouted, seat);
  if (round == Rounds) return Enter(Phase::Over, 0);
  ++round;
  Enter(Phase::PickCard, Leader());
}

Game Game::SeenBy(int seat) const {
  Game view = *this;
  Side& other = view.sides[1 - seat];
  for (Slot& entry : other.slots)
    if (entry.card != NoCard) entry = {entry.revealed ? entry.card : HiddenCard, entry.revealed};
  if (!other.keeperRevealed) other.keeper = HiddenCard;
  other.spare.clear();
  other.playsLeft[Bonus] = 0;
  if (other.pick) {
    // That a combo or modification was played stays visible, but not which. A bonus card is
    // concealed altogether, and so is the number of bonus plays left.
    for (int& card : other.pick->addOns) card = card == NoCard ? NoCard : HiddenCard;
    other.pick->addOns[Bonus] = NoCard;
  }
  return view;
}

}  // namespace Backend::Rules::Classic
