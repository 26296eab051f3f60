/*
 * Condenses the catalogue's cards into plain `Facts`, once, on first use. `ReadAll` files them by
 * card id, `FactsOf` looks them up there, and `AllPlayers` keeps pointers into the same table,
 * which stays valid because the table no longer changes.
 */
#include "backend/rules/Facts.h"

#include <algorithm>

#include "backend/catalogue/Cards.h"
#include "backend/catalogue/Clubs.h"

namespace Backend::Rules {

namespace {

Values ValuesOf(const Core::Models::CardValues& values) {
  return {values.Defense, values.StarRating, values.Attack, values.GameControl};
}

// Cell n becomes bit n, so ones in cells 0 and 3 give 1 + 8 = 9. A card without a matrix gets 0.
std::uint32_t CellsOf(const Core::Models::GoalMatrix* matrix) {
  std::uint32_t cells = 0;
  for (int cell = 0; matrix && cell < matrix->MatrixSize; ++cell) cells |= matrix->At(cell) << cell;
  return cells;
}

Facts Read(const Card& card) {
  using Catalogue::Clubs;
  Facts facts{.id = card.id(),
              .type = card.type(),
              .subType = card.sub_type(),
              .edition = card.edition(),
              .values = ValuesOf(card.card_values()),
              .transferValue = std::max(0, card.transfer_value()),
              .strike = CellsOf(card.strike_matrix()),
              .saves = CellsOf(card.save_matrix())};
  // A team that isn't in the catalogue leaves `club` at -1.
  const auto club = std::ranges::find(Clubs, card.team_uid(), &Catalogue::Club::uid);
  if (club != Clubs.end()) facts.club = static_cast<int>(club - Clubs.begin());
  // A letter matches the line whose first slot (0, 1, 6 or 11) carries it. The card's order is
  // kept, so `lines[0]` is his main line. A card with no matching letter gets no lines and doesn't
  // count as a player.
  for (const std::string& letter : card.pos())
    for (const Line line : {Goal, Defence, Midfield, Attack})
      if (letter == Core::Models::PositionType::FromSlotNumber(FirstSlot(line))) facts.lines.push_back(line);
  for (int slot = 0; slot < FieldSlots; ++slot) facts.slotBonus[slot] = card.slot_bonus().BonusForSlot(slot);
  if (card.HasCombo()) {
    const Core::Models::CardCombo& combo = card.combos().front();
    facts.partner = combo.combo_player_id;
    facts.comboBonus = ValuesOf(combo.bonus);
    facts.comboType = combo.type;
  }
  return facts;
}

std::vector<Facts> ReadAll() {
  std::vector<Facts> byId;
  for (const Card* card : AllCards()) {
    // Grows to the highest id so far. Ids without a card keep empty facts.
    byId.resize(std::max<std::size_t>(byId.size(), card->id() + 1));
    byId[card->id()] = Read(*card);
  }
  return byId;
}

}  // namespace

// Any player may sit on the bench, but on the field the slot's line must be one of his.
bool Facts::Fits(int slot) const {
  return IsPlayer() && (LineOf(slot) == Bench || std::ranges::count(lines, LineOf(slot)));
}

const Facts& FactsOf(int card) {
  static const std::vector<Facts> byId = ReadAll();
  static const Facts none;
  // The cast turns -1 into a huge number, so `NoCard` fails the comparison as well and callers can
  // add up empty slots without a test.
  return static_cast<std::size_t>(card) < byId.size() ? byId[card] : none;
}

const std::vector<const Facts*>& AllPlayers() {
  static const std::vector<const Facts*> players = [] {
    std::vector<const Facts*> found;
    for (const Card* card : CardsOfType("player")) found.push_back(&FactsOf(card->id()));
    return found;
  }();
  return players;
}

}  // namespace Backend::Rules
