#pragma once

#include <array>
#include <map>
#include <optional>
#include <string_view>
#include <vector>

#include "backend/rules/Facts.h"

// What makes a line-up, and how one is filled in.
namespace Backend::Rules {

inline constexpr int Eleven = 11, SmallestBench = 3, LargestBench = 5;

// The cards beside the pitch. Each adds its values to the players of its own club.
struct AddOnEntry {
  std::string_view name, cardType;
};
inline constexpr std::array<AddOnEntry, 4> AddOnEntries{
    {{"logo", "club_badge"}, {"trainer", "trainer"}, {"stadium", "stadium"}, {"teamlogo", "team_logo"}}};
inline constexpr int TrainerEntry = 1, StadiumEntry = 2;

struct Lineup {
  Lineup() {
    slots.fill(NoCard);
    addOns.fill(NoCard);
  }
  std::array<int, SlotCount> slots;
  std::array<int, AddOnEntries.size()> addOns;

  std::vector<int> Players() const;
  int Count(Line line) const;
  bool Has(int card) const;
  int CardSum() const;  // of the players, without their training
  int TransferValueSum() const;
  bool operator==(const Lineup&) const = default;
};

using Owned = std::map<int, int>;  // copies by card
Owned OneOfEach(const std::vector<int>& cards);

// A sound line-up has only owned cards, each once and where it may stand. A valid one has no flaw at all.
enum class Flaw { None, Unsound, NoKeeper, TooMany, TooFew, Bench, OverLimit };
Flaw FirstFlaw(const Lineup& lineup, const Owned& owned, std::optional<int> maxCardSum = {});

// Keeps the cards of the line-up and adds the strongest ones that the limit allows, aiming at 4-3-3 with a full bench.
// Flaws that more cards can't repair remain.
Lineup Autocomplete(const Lineup& lineup, const Owned& owned, std::optional<int> maxCardSum = {});

// The line-up itself if it is valid, otherwise completed or, if that doesn't help, built from scratch. None when the
// cards allow no valid one.
std::optional<Lineup> MadePlayable(const Lineup& lineup, const Owned& owned);

}  // namespace Backend::Rules
