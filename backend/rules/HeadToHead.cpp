/*
 * Plays the duels as a cycle: `GoOn` opens a round, `Play` or `TimeOut` lays the cards, and the
 * second card laid triggers `Judge` and the reveal. Decks are drawn from the back, so a hand runs
 * from high to low `instance`, an order that `SeenBy` relies on.
 */
#include "backend/rules/HeadToHead.h"

#include <algorithm>

namespace Backend::Rules::Duels {

namespace {

// `std::shuffle` differs between platforms, but a seed has to give the same game on all of them.
template <class T>
void Shuffle(std::vector<T>& items, Random& random) {
  for (int left = static_cast<int>(items.size()); left > 1; --left)
    std::swap(items[left - 1], items[random.Below(left)]);
}

void Draw(Side& side) {
  side.hand.push_back(side.deck.back());
  side.deck.pop_back();
}

}  // namespace

// Sorts by the value for this round's letter, then by the total. `TimeOut` plays the last of
// these, the weakest.
std::vector<DealtCard> Side::BestFirst() const {
  auto cards = hand;
  std::ranges::stable_sort(cards, std::greater(), [this](const DealtCard& dealt) {
    const Values& values = FactsOf(dealt.card).values;
    return std::pair(values.For(letter), values.Total());
  });
  return cards;
}

Verdict Judge(const Values& first, Letter letter, const Values& second) {
  Verdict verdict;
  // Attack meets defence and control meets control. A lead of 10 to 8 is too small, so totals
  // decide: 30 to 26 scores for the first, 30 to 28 for nobody.
  int lead = first.For(letter) - second.For(AnswerTo(letter));
  verdict.byTotals = std::abs(lead) < WinningLead;
  if (verdict.byTotals) lead = first.Total() - second.Total();
  if (std::abs(lead) >= WinningLead) verdict.scorer = lead > 0 ? 0 : 1;
  return verdict;
}

Game::Game(std::array<std::vector<int>, 2> players, Random& random) {
  using enum Letter;
  letters = {A, A, D, D, G, G, G};
  Shuffle(letters, random);
  for (const int seat : {0, 1}) {
    Shuffle(players[seat], random);
    // Seat 0 gets instances 0 to 7 and seat 1 gets 8 to 15. Places 0 to 2 lie at the bottom of the
    // deck, so the open cards are just those drawn after the first hand.
    for (int place = 0; place < CardsOfASide; ++place)
      sides[seat].deck.push_back({seat * CardsOfASide + place, players[seat].at(place), place < Draws});
    for (int drawn = 0; drawn < FirstHand; ++drawn) Draw(sides[seat]);
  }
}

void Game::GoOn() {
  if (phase != Phase::Before && phase != Phase::Reveal) return;
  phase = round == Rounds ? Phase::Over : Phase::Play;
  if (phase == Phase::Over) return;
  for (Side& side : sides) {
    side.field.reset();
    // Rounds 2 to 4 draw the three remaining cards, and after that the deck is empty.
    if (round > 0 && !side.deck.empty()) Draw(side);
  }
  sides[0].letter = letters[round++];
  sides[1].letter = AnswerTo(sides[0].letter);
}

bool Game::Play(int seat, int instance) {
  if (!Asks(seat) || !std::ranges::count(sides[seat].hand, instance, &DealtCard::instance)) return false;
  sides[seat].timeouts = 0;
  Lay(seat, instance);
  return true;
}

void Game::TimeOut() {
  // Counts before laying, since `Lay` may end the phase. A third timeout in a row ends the game,
  // and then `Asks` keeps the loop below from laying anything.
  for (const int seat : {0, 1}) sides[seat].timeouts += Asks(seat);
  if (std::ranges::any_of(sides, &Side::HasForfeited)) phase = Phase::Over;
  for (const int seat : {0, 1})
    if (Asks(seat)) Lay(seat, sides[seat].BestFirst().back().instance);
}

void Game::Lay(int seat, int instance) {
  auto& hand = sides[seat].hand;
  const auto played = std::ranges::find(hand, instance, &DealtCard::instance);
  sides[seat].field = *played;
  hand.erase(played);
  if (!sides[1 - seat].field) return;

  phase = Phase::Reveal;
  verdict =
      Judge(FactsOf(sides[0].field->card).values, sides[0].letter, FactsOf(sides[1].field->card).values);
  if (verdict.scorer) ++sides[*verdict.scorer].goals;
}

std::array<Side, 2> Game::SeenBy(int seat) const {
  auto seen = sides;
  for (Side& side : seen) side.deck.clear();
  Side& other = seen[1 - seat];
  // The card goes back into the hand before the hand is masked below, so it is hidden like the
  // others unless it was open.
  if (other.field && !sides[seat].field) {
    const int played = other.field->instance;
    const auto place = std::ranges::lower_bound(other.hand, played, std::greater(), &DealtCard::instance);
    other.hand.insert(place, *other.field);
    other.field = DealtCard{FaceDown};
  }
  for (DealtCard& dealt : other.hand)
    if (!dealt.isOpen) dealt.card = NoCard;
  return seen;
}

}  // namespace Backend::Rules::Duels
