#include "backend/rules/ClassicComputer.h"

#include <algorithm>
#include <set>

#include "backend/rules/Restriction.h"

namespace Backend::Rules::Classic {

namespace {

// How often the computer thinks about its move, by strength. Otherwise the move is random. Somebody who always plays
// his highest card wins about four matches of five against the weak computer, half of them against the medium one, and
// one of five against the strong one.
constexpr int ThinksInPercent[] = {40, 45, 85};

// What the computer adds to the opponent's known values when it guesses how strong his card will be, and by how much it
// wants to beat that guess.
constexpr int GuessedBoost = 9, GuessedAddOn = 7, Margin = 3;

std::vector<int> HeldSlots(const Side& side, int first = 0, int end = FieldSlots) {
  std::vector<int> slots;
  slots.reserve(SlotCount);
  for (int slot = first; slot < end; ++slot)
    if (side.Holds(slot, first, end)) slots.push_back(slot);
  return slots;
}

int BestAddOn(const Side& side, const Play& play, AddOn kind) {
  int best = NoCard;
  for (const int card : side.Offer(play.slot, kind))
    if (best == NoCard || FactsOf(card).values.For(play.letter) > FactsOf(best).values.For(play.letter))
      best = card;
  return best;
}

// One of the best cards for a random letter.
Play PlayByLot(const Game& view, Strength strength, Random& random) {
  const Side& own = view.sides[view.actor];
  const bool isRegular = strength == Strength::Regular;
  Play play{.letter = view.RequiredLetter().value_or(Letters[random.Below(3)])};

  std::vector<int> slots = HeldSlots(own);
  int values[FieldSlots];
  for (const int slot : slots) values[slot] = own.ValuesOf(slot).For(play.letter);
  std::sort(slots.begin(), slots.end(), [&](int one, int other) {
    return values[one] != values[other] ? values[one] > values[other] : one < other;
  });
  slots.resize(std::min<std::size_t>(slots.size(), isRegular ? 2 : 5));
  play.slot = random.Pick(slots);

  for (const AddOn kind : AddOnKinds) {
    const bool wants = isRegular && (kind == Combo || view.round == Rounds || random.Below(4) == 0);
    if (wants || (kind == Bonus && view.RequiresBonus())) play.addOns[kind] = BestAddOn(own, play, kind);
  }
  return play;
}

const Values& MeanOf(Line line) {
  static const std::array<Values, Bench> means = [] {
    std::array<Values, Bench> sums;
    int counts[Bench] = {};
    for (const Facts* player : AllPlayers()) {
      sums[player->lines[0]] = sums[player->lines[0]] + player->values;
      ++counts[player->lines[0]];
    }
    for (int i = 0; i < Bench; ++i)
      sums[i] = {sums[i].defence / counts[i], 0, sums[i].attack / counts[i], sums[i].control / counts[i]};
    return sums;
  }();
  return means[line];
}

int Strongest(const Values& values) {
  return std::max(values.attack, std::max(values.control, values.defence));
}

class Thinker {
 public:
  explicit Thinker(const Game& view)
      : view(view), own(view.sides[view.actor]), other(view.sides[1 - view.actor]), slots(HeldSlots(own)) {
    for (const int slot : slots) values[slot] = own.ValuesOf(slot, Plain(slot, Letter::A).addOns);
  }

  Move Turn() const {
    if (const auto substitute = BetterFromBench()) return *substitute;
    return other.pick ? Answer() : Lead();
  }

 private:
  int Guess(int slot, Letter letter) const {
    const int card = other.slots[slot].card;
    return (card == HiddenCard ? MeanOf(LineOf(slot)) : FactsOf(card).values).For(letter) + GuessedBoost;
  }

  // Plays the card with its combo partner, if there is one, which costs nothing.
  Play Plain(int slot, Letter letter) const {
    Play play{slot, letter};
    if (own.PartnerSlot(slot) >= 0) play.addOns[Combo] = FactsOf(own.slots[slot].card).partner;
    return play;
  }

  // Adds as few add-ons as it takes to beat the guess. If they can't beat it, adds none, except in the last round.
  Play Helped(const Play& plain, int guess) const {
    const bool isLast = view.round == Rounds;
    Play play = plain;
    for (const AddOn kind : {Modification, Bonus})
      if (isLast || !Beats(play, guess)) play.addOns[kind] = BestAddOn(own, play, kind);
    return isLast || Beats(play, guess) ? play : plain;
  }

  bool Beats(const Play& play, int guess) const {
    return own.ValuesOf(play.slot, play.addOns).For(play.letter) > guess + Margin;
  }

  int BestFor(Letter letter) const {
    int best = slots[0];
    for (const int slot : slots)
      if (values[slot].For(letter) > values[best].For(letter)) best = slot;
    return best;
  }

  // The slot of the weakest card above the bar, or -1.
  int Weakest(Letter letter, int bar) const {
    int weakest = -1;
    for (const int slot : slots)
      if (values[slot].For(letter) > bar &&
          (weakest < 0 || Strongest(values[slot]) < Strongest(values[weakest])))
        weakest = slot;
    return weakest;
  }

  Play Answer() const {
    const Play& lead = *other.pick;
    const Letter letter = AnswerTo(lead.letter);
    const int seen = (lead.addOns[Combo] != NoCard) + (lead.addOns[Modification] != NoCard);
    const int guess = Guess(lead.slot, lead.letter) + GuessedAddOn * seen;
    const Play best = Helped(Plain(BestFor(letter), letter), guess);
    if (view.round == Rounds) return best;
    if (const int enough = Weakest(letter, guess + Margin); enough >= 0) return Plain(enough, letter);
    const bool isHopeless = own.ValuesOf(best.slot, best.addOns).For(letter) < guess - GuessedBoost;
    return isHopeless ? Plain(Weakest(letter, 0), letter) : best;
  }

  Play Lead() const {
    Play best;
    int bestEdge = std::numeric_limits<int>::min(), bestGuess = 0;
    for (const Letter letter : Letters) {
      int guess = 0;
      for (int slot = 0; slot < FieldSlots; ++slot)
        if (other.Holds(slot)) guess = std::max(guess, Guess(slot, AnswerTo(letter)));
      const int slot = BestFor(letter), edge = values[slot].For(letter) - guess;
      if (edge <= bestEdge) continue;
      best = Plain(slot, letter);
      bestEdge = edge;
      bestGuess = guess;
    }
    return Helped(best, bestGuess);
  }

  // Replaces the weakest card by one from the bench, if that would be the best card for a letter that can be played
  // now.
  std::optional<Substitute> BetterFromBench() const {
    std::optional<Substitute> best;
    if (own.substitutionsLeft == 0) return best;
    const int out = Weakest(Letter::A, 0);
    int bestGain = Margin;
    for (const Letter letter : Letters) {
      if (view.RequiredLetter().value_or(letter) != letter) continue;
      const int standing = values[BestFor(letter)].For(letter);
      for (int from = FieldSlots; from < SlotCount; ++from) {
        const Facts& card = FactsOf(own.slots[from].card);
        for (const Line line : card.lines) {
          for (int to = FirstSlot(line), value = own.ValuesOf(from).For(letter); to < EndSlot(line); ++to) {
            const int gain = value + card.slotBonus[to] - standing;
            if (gain <= bestGain || !own.MayMake({out, from, to})) continue;
            best = {out, from, to};
            bestGain = gain;
          }
        }
      }
    }
    return best;
  }

  const Game& view;
  const Side &own, &other;
  std::vector<int> slots;
  Values values[FieldSlots];
};

Shoot ChooseShooter(const Game& view, Strength strength, Random& random) {
  const Side& own = view.sides[view.actor];
  const std::vector<int> slots = HeldSlots(own, 1);
  const std::uint32_t saves = FactsOf(view.sides[1 - view.actor].keeper).saves;  // none if he is hidden
  if (strength == Strength::Champion && saves)
    for (const int slot : slots)
      if (!(FactsOf(own.slots[slot].card).strike & saves)) return {slot};
  return {random.Pick(slots)};
}

Scout ChooseScouted(const Game& view, Strength strength, Random& random) {
  const Side& other = view.sides[1 - view.actor];
  std::vector<int> slots = HeldSlots(other, 0, SlotCount);
  std::erase_if(slots, [&](int slot) { return other.slots[slot].revealed; });
  return {strength == Strength::Champion ? slots[0] : random.Pick(slots)};  // the keeper, if he is hidden
}

// Puts the weakest players on the bench, which leaves the eleven the most of a card sum.
Lineup WithWeakestBench(Lineup lineup, const Owned& owned) {
  std::set<std::pair<int, int>> weakestFirst;
  for (const auto& [card, copies] : owned) {
    const Facts& facts = FactsOf(card);
    if (copies > 0 && facts.IsPlayer() && !facts.Fits(0) && !lineup.Has(card))
      weakestFirst.emplace(facts.values.Total(), card);
  }
  auto next = weakestFirst.begin();
  for (int slot = FieldSlots; slot < SlotCount && next != weakestFirst.end(); ++slot)
    if (lineup.slots[slot] == NoCard) lineup.slots[slot] = next++->second;
  return lineup;
}

}  // namespace

int StrengthOnPitch(const Lineup& lineup) {
  const Side side = Game({Team{lineup}, Team{}}, 0).sides[0];
  int strength = 0;
  for (const int slot : HeldSlots(side)) {
    const int partner = side.PartnerSlot(slot);
    strength +=
        Strongest(side.ValuesOf(slot, {partner < 0 ? NoCard : side.slots[partner].card, NoCard, NoCard}));
  }
  return strength;
}

Lineup LineupAgainst(const Lineup& other, std::string_view club) {
  // The card sums between which to search. Below the lower one the bench gets smaller, which makes the eleven stronger
  // again.
  int tooWeak = 2750, tooStrong = std::max(other.CardSum(), tooWeak) + 300;
  Lineup lineup;
  while (tooStrong - tooWeak > 10) {
    const int cardSum = (tooWeak + tooStrong) / 2;
    lineup = LineupFor(club, cardSum);
    for (std::size_t entry = 0; entry < AddOnEntries.size(); ++entry)
      if (other.addOns[entry] == NoCard) lineup.addOns[entry] = NoCard;
    (StrengthOnPitch(lineup) < StrengthOnPitch(other) ? tooWeak : tooStrong) = cardSum;
  }
  return lineup;
}

Lineup BestAutocomplete(const Lineup& lineup, const Owned& owned, int maxCardSum) {
  std::map<int, Owned> byClub;
  for (const auto& [card, copies] : owned) byClub[FactsOf(card).club][card] = copies;
  const Lineup benched = WithWeakestBench(lineup, owned);
  std::vector<Lineup> candidates{Autocomplete(lineup, owned, maxCardSum)};
  for (const auto& [club, cards] : byClub)
    for (const Lineup& start : {lineup, benched})
      candidates.push_back(Autocomplete(Autocomplete(start, cards, maxCardSum), owned, maxCardSum));
  return std::ranges::max(candidates, {}, [&](const Lineup& candidate) {
    const bool isValid = FirstFlaw(candidate, owned, maxCardSum) == Flaw::None;
    return isValid ? std::pair(candidate.Count(Bench), StrengthOnPitch(candidate)) : std::pair(0, 0);
  });
}

Play PlayCard(const Game& view, int slot, const AddOns& addOns) {
  const Side& own = view.sides[view.actor];
  const Values values = own.ValuesOf(slot, addOns);
  const Letter best = std::ranges::max(Letters, {}, [&](Letter letter) { return values.For(letter); });
  Play play{slot, view.RequiredLetter().value_or(best), addOns};
  if (view.RequiresBonus() && addOns[Bonus] == NoCard) play.addOns[Bonus] = BestAddOn(own, play, Bonus);
  return play;
}

Move ChooseMove(const Game& view, Strength strength, Random& random) {
  if (view.phase == Phase::PickShooter) return ChooseShooter(view, strength, random);
  if (view.phase == Phase::PickScouted) return ChooseScouted(view, strength, random);
  const bool thinks = random.Below(100) < ThinksInPercent[static_cast<int>(strength)];
  return thinks ? Thinker(view).Turn() : PlayByLot(view, strength, random);
}

}  // namespace Backend::Rules::Classic
