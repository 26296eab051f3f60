/*
 * Judges line-ups against a restriction, and builds one for a club that meets it near a wanted
 * card sum. The builder filters the players first, fills a line-up from the club's own cards
 * before others, exchanges single cards to approach the sum, and arranges the chosen ones anew. A
 * final check means that callers get a valid line-up or an exception.
 */
#include "backend/rules/Restriction.h"

#include <algorithm>
#include <stdexcept>

#include "backend/catalogue/Cards.h"

namespace Backend::Rules {

namespace {

// How much closer to the sum another club's card must bring it to be worth it.
constexpr int StrangerCost = 12;

bool Passes(std::string_view word, const std::vector<std::string>& allowed,
            const std::vector<std::string>& denied) {
  // A word on both lists is refused.
  return (allowed.empty() || std::ranges::count(allowed, word)) && !std::ranges::count(denied, word);
}

// Exchanges one card at a time, always the one that brings the card sum closest.
void Approach(Lineup& lineup, const std::vector<const Facts*>& players, int club, int wanted, int limit) {
  // A point above the limit costs 100 extra. With wanted sum and limit both 500, a sum of 503
  // misses by 3 + 300 = 303, but 490 only by 10.
  const auto miss = [&](int sum) { return std::abs(sum - wanted) + (sum > limit ? 100 * (sum - limit) : 0); };
  while (true) {
    const int sum = lineup.CardSum();
    int bestGain = 0, bestSlot = 0, bestCard = NoCard;
    for (const Facts* in : players) {
      if (lineup.Has(in->id)) continue;
      for (int slot = 0; slot < SlotCount; ++slot) {
        const Facts& out = FactsOf(lineup.slots[slot]);
        // Trading an own card for a stranger must bring the sum at least 13 closer, while the
        // reverse may worsen it by up to 11. Only gains above zero count, so no earlier line-up
        // can return and the loop ends.
        const int gain = miss(sum) - miss(sum - out.values.Total() + in->values.Total()) +
                         StrangerCost * ((in->club == club) - (out.club == club));
        if (out.id == NoCard || gain <= bestGain || !in->Fits(slot)) continue;
        // A second keeper would only sit on the bench.
        if (in->lines[0] == Goal && slot > 0 && in->club != club) continue;
        bestGain = gain;
        bestSlot = slot;
        bestCard = in->id;
      }
    }
    if (bestCard == NoCard) return;
    lineup.slots[bestSlot] = bestCard;
  }
}

}  // namespace

bool Restriction::Allows(const Facts& player) const {
  return Passes(player.subType, allowedSubTypes, deniedSubTypes) &&
         Passes(player.edition, allowedEditions, deniedEditions);
}

std::optional<Violation> FindViolation(const Lineup& lineup, const Restriction& restriction) {
  const std::vector<int> players = lineup.Players();
  for (const int card : players)
    if (!restriction.Allows(FactsOf(card))) return Violation{card};
  if (restriction.oneClub && !players.empty()) {
    // Counts the players of a card's club, itself included. With ten of one club and one of
    // another the counts are 10 and 1, so the minimum finds the stranger.
    const auto clubmates = [&](int card) {
      return std::ranges::count(players, FactsOf(card).club, [](int other) { return FactsOf(other).club; });
    };
    const int stranger = std::ranges::min(players, {}, clubmates);
    if (clubmates(stranger) < std::ssize(players)) return Violation{stranger};
  }
  if (restriction.maxCardSum && lineup.CardSum() > *restriction.maxCardSum) return Violation{};
  return {};
}

Lineup LineupFor(std::string_view club, int cardSum, const Restriction& restriction) {
  const int limit = restriction.maxCardSum.value_or(std::numeric_limits<int>::max());
  const int wanted = std::min(cardSum, limit);
  const std::vector<const Card*> clubsCards = CardsOfClub(club);
  const int ownClub = FactsOf(clubsCards.at(0)->id()).club;
  std::vector<const Facts*> players;
  Owned allowed, own;
  for (const Facts* player : AllPlayers()) {
    if (!restriction.Allows(*player) || (restriction.oneClub && player->club != ownClub)) continue;
    players.push_back(player);
    allowed[player->id] = 1;
    if (player->club == ownClub) own[player->id] = 1;
  }

  // The inner call takes own cards without a limit, and the outer one fills the gaps that they
  // leave.
  Lineup lineup = Autocomplete(Autocomplete({}, own), allowed);
  // The bench is small only where the sum needs it.
  const int bench = Autocomplete({}, allowed, wanted).Count(Bench);
  std::fill(lineup.slots.begin() + FieldSlots + bench, lineup.slots.end(), NoCard);
  Approach(lineup, players, ownClub, wanted, limit);

  // Builds the line-up again from the chosen cards, so that the strongest play, each in his best position.
  Owned chosen = OneOfEach(lineup.Players());
  for (const Card* card : clubsCards)
    if (!card->IsPlayer()) chosen[card->id()] = 1;
  lineup = Autocomplete({}, chosen);
  // The exchanges stop once none helps, even with the sum still above the limit, so it is checked
  // here.
  if (FirstFlaw(lineup, chosen, limit) != Flaw::None)
    throw std::invalid_argument("No line-up meets the restriction.");
  return lineup;
}

Lineup WithFirstAddOns(Lineup lineup) {
  for (int entry = 0; entry < std::ssize(lineup.addOns); ++entry)
    if (entry != TrainerEntry && entry != StadiumEntry) lineup.addOns[entry] = NoCard;
  return lineup;
}

}  // namespace Backend::Rules
