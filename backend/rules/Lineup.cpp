#include "backend/rules/Lineup.h"

#include <algorithm>
#include <climits>
#include <span>

namespace Backend::Rules {

namespace {

using Cards = std::vector<const Facts*>;
using Places = std::array<int, Bench>;  // of each line on the field
constexpr Places Formation{1, 4, 3, 3}, AllPlaces{1, 5, 5, 5};

bool Owns(const Owned& owned, int card) {
  const auto found = owned.find(card);
  return found != owned.end() && found->second > 0;
}

bool IsSound(const Lineup& lineup, const Owned& owned) {
  for (int slot = 0; slot < SlotCount; ++slot) {
    const int card = lineup.slots[slot];
    if (card == NoCard) continue;
    if (!Owns(owned, card) || !FactsOf(card).Fits(slot) || std::ranges::count(lineup.slots, card) > 1)
      return false;
  }
  for (std::size_t entry = 0; entry < AddOnEntries.size(); ++entry) {
    const int card = lineup.addOns[entry];
    if (card != NoCard && (!Owns(owned, card) || FactsOf(card).type != AddOnEntries[entry].cardType))
      return false;
  }
  return true;
}

bool IsStronger(const Facts* one, const Facts* other) {
  const int lead = one->values.Total() - other->values.Total();
  return lead ? lead > 0 : one->id < other->id;
}

// How far a line leans to one side of the pitch: 0 if it is even.
int LeanOf(const Lineup& lineup, Line line) {
  int lean = 0;
  for (int slot = FirstSlot(line); slot < EndSlot(line); ++slot)
    if (lineup.slots[slot] != NoCard) lean += slot - FirstSlot(line) - 2;
  return std::abs(lean);
}

// Gives players their slots in a line, as a coach would: spread evenly over the pitch, and each where he is worth most.
void PutIntoLine(Lineup& lineup, const Cards& players, Line line) {
  std::vector<int> free;
  for (int slot = FirstSlot(line); slot < EndSlot(line); ++slot)
    if (lineup.slots[slot] == NoCard) free.push_back(slot);
  const Lineup before = lineup;
  auto best = std::pair(INT_MAX, 0);
  do {
    Lineup tried = before;
    int bonus = 0;
    for (std::size_t i = 0; i < players.size(); ++i) {
      tried.slots[free[i]] = players[i]->id;
      bonus += players[i]->slotBonus[free[i]];
    }
    const auto rank = std::pair(LeanOf(tried, line), -bonus);
    if (rank >= best) continue;
    best = rank;
    lineup = tried;
  } while (std::ranges::next_permutation(free).found);
}

// The cards that join the field, by line. They get their slots at the end, because a player who can play in two lines
// may have to make way for one who can't.
class Newcomers {
 public:
  explicit Newcomers(const Lineup& lineup) {
    for (const Line line : {Goal, Defence, Midfield, Attack}) taken[line] = lineup.Count(line);
  }

  // Takes from the front of `offered` until the field is full.
  void TakeFrom(Cards& offered, const Places& places) {
    std::erase_if(offered, [&](const Facts* card) {
      const bool isFull = card->lines[0] == Goal
                              ? taken[Goal] > 0
                              : taken[Defence] + taken[Midfield] + taken[Attack] >= Eleven - 1;
      return !isFull && Seat(card, places, 0);
    });
  }

  void PutInto(Lineup& lineup) const {
    for (const Line line : {Goal, Defence, Midfield, Attack}) PutIntoLine(lineup, seated[line], line);
  }

 private:
  bool Seat(const Facts* card, const Places& places, unsigned triedLines) {
    for (const Line line : card->lines) {
      if (taken[line] >= places[line]) continue;
      seated[line].push_back(card);
      ++taken[line];
      return true;
    }
    for (const Line line : card->lines) {
      if (triedLines & 1 << line) continue;
      for (const Facts*& other : seated[line]) {
        if (other->lines.size() == 1 || !Seat(other, places, triedLines | 1 << line)) continue;
        other = card;
        return true;
      }
    }
    return false;
  }

  Places taken;
  std::array<Cards, Bench> seated;
};

// Fills the line-up with the strongest cards. The `spared` strongest of all are only used at the end, the weakest of
// them first.
Lineup Filled(Lineup lineup, Cards strongestFirst, int spared, int bench) {
  Cards& offered = strongestFirst;
  std::reverse(offered.begin(), offered.begin() + spared);
  std::rotate(offered.begin(), offered.begin() + spared, offered.end());
  Newcomers newcomers(lineup);
  newcomers.TakeFrom(offered, Formation);
  newcomers.TakeFrom(offered, AllPlaces);
  newcomers.PutInto(lineup);
  const auto benched = std::span(lineup.slots).subspan(FirstSlot(Bench));
  const auto isKeeper = [](int card) { return FactsOf(card).Fits(0); };
  // A second keeper would never get up from there, so he only comes when nobody else is left.
  for (const bool isLastCall : {false, true}) {
    for (const Facts* card : offered) {
      if (lineup.Count(Bench) >= bench) return lineup;
      if (lineup.Has(card->id) ||
          (!isLastCall && isKeeper(card->id) && std::ranges::any_of(benched, isKeeper)))
        continue;
      *std::ranges::find(benched, NoCard) = card->id;
    }
  }
  return lineup;
}

Lineup WithPlayers(const Lineup& lineup, const Cards& strongestFirst, std::optional<int> maxCardSum) {
  Lineup filled = Filled(lineup, strongestFirst, 0, LargestBench);
  if (!maxCardSum || filled.CardSum() <= *maxCardSum) return filled;
  for (const int bench : {LargestBench, SmallestBench}) {
    int tooFew = -1, enough = static_cast<int>(strongestFirst.size());  // cards to spare
    filled = Filled(lineup, strongestFirst, enough, bench);
    if (filled.CardSum() > *maxCardSum) continue;
    while (enough - tooFew > 1) {
      const int spared = (tooFew + enough) / 2;
      const Lineup tried = Filled(lineup, strongestFirst, spared, bench);
      const bool fits = tried.CardSum() <= *maxCardSum;
      (fits ? enough : tooFew) = spared;
      if (fits) filled = tried;
    }
    break;
  }
  return filled;
}

// Fills in owned add-ons of the club with the most players in the line-up. Those that would help nobody are left out.
void FillAddOns(Lineup& lineup, const Owned& owned) {
  std::map<int, int> playersByClub;
  for (const int card : lineup.Players()) ++playersByClub[FactsOf(card).club];
  for (std::size_t entry = 0; entry < AddOnEntries.size(); ++entry) {
    if (lineup.addOns[entry] != NoCard) continue;
    int most = 0;
    for (const auto& [card, copies] : owned) {
      const Facts& facts = FactsOf(card);
      if (copies < 1 || facts.type != AddOnEntries[entry].cardType || playersByClub[facts.club] <= most)
        continue;
      most = playersByClub[facts.club];
      lineup.addOns[entry] = card;
    }
  }
}

}  // namespace

std::vector<int> Lineup::Players() const {
  std::vector<int> players(slots.begin(), slots.end());
  std::erase(players, NoCard);
  return players;
}

int Lineup::Count(Line line) const {
  int count = 0;
  for (int slot = FirstSlot(line); slot < EndSlot(line); ++slot) count += slots[slot] != NoCard;
  return count;
}

bool Lineup::Has(int card) const { return std::find(slots.begin(), slots.end(), card) != slots.end(); }

int Lineup::CardSum() const {
  int sum = 0;
  for (const int card : slots) sum += FactsOf(card).values.Total();
  return sum;
}

int Lineup::TransferValueSum() const {
  int sum = 0;
  for (const int card : slots) sum += FactsOf(card).transferValue;
  return sum;
}

Owned OneOfEach(const std::vector<int>& cards) {
  Owned owned;
  for (const int card : cards) owned[card] = 1;
  return owned;
}

Flaw FirstFlaw(const Lineup& lineup, const Owned& owned, std::optional<int> maxCardSum) {
  if (!IsSound(lineup, owned)) return Flaw::Unsound;
  if (lineup.Count(Goal) == 0) return Flaw::NoKeeper;
  const int onField = 1 + lineup.Count(Defence) + lineup.Count(Midfield) + lineup.Count(Attack);
  if (onField != Eleven) return onField > Eleven ? Flaw::TooMany : Flaw::TooFew;
  if (lineup.Count(Bench) < SmallestBench) return Flaw::Bench;
  return maxCardSum && lineup.CardSum() > *maxCardSum ? Flaw::OverLimit : Flaw::None;
}

Lineup Autocomplete(const Lineup& lineup, const Owned& owned, std::optional<int> maxCardSum) {
  Cards available;
  for (const auto& [card, copies] : owned)
    if (copies > 0 && FactsOf(card).IsPlayer() && !lineup.Has(card)) available.push_back(&FactsOf(card));
  std::ranges::sort(available, IsStronger);
  Lineup filled = WithPlayers(lineup, available, maxCardSum);
  FillAddOns(filled, owned);
  return filled;
}

std::optional<Lineup> MadePlayable(const Lineup& lineup, const Owned& owned) {
  if (FirstFlaw(lineup, owned) == Flaw::None) return lineup;
  for (const Lineup& start : {lineup, Lineup()}) {
    const Lineup filled = Autocomplete(start, owned);
    if (FirstFlaw(filled, owned) == Flaw::None) return filled;
  }
  return {};
}

}  // namespace Backend::Rules
