/*
 * Draws random players from pools by main line. A player belongs to one pool only and leaves it
 * when taken, which keeps the thirty different.
 */
#include "backend/rules/LentCards.h"

namespace Backend::Rules {

namespace {

int TakeByLot(std::vector<int>& pool, Random& random) {
  // Swapping the pick to the back makes removal cheap. The pool must not be empty.
  std::swap(pool[random.Below(static_cast<int>(pool.size()))], pool.back());
  const int taken = pool.back();
  pool.pop_back();
  return taken;
}

std::vector<int> PlayersOf(Line line) {
  std::vector<int> players;
  for (const Facts* player : AllPlayers())
    if (player->lines[0] == line) players.push_back(player->id);
  return players;
}

}  // namespace

std::vector<int> DrawThirty(Random& random) {
  std::vector<int> cards;
  for (const Line line : {Goal, Defence, Midfield, Attack}) {
    std::vector<int> pool = PlayersOf(line);
    // 3 keepers and 3 * 9 others make thirty.
    for (int left = line == Goal ? 3 : 9; left > 0; --left) cards.push_back(TakeByLot(pool, random));
  }
  return cards;
}

Lineup SwapEight(Lineup lineup, Random& random) {
  // Checking the old line-up too keeps a player who was swapped out from returning in another
  // slot.
  const Lineup before = lineup;
  std::vector<int> slots;
  for (int slot = 0; slot < FieldSlots; ++slot)
    if (lineup.slots[slot] != NoCard) slots.push_back(slot);
  for (int left = 8; left > 0; --left) {
    // Taking the slot out of the list prevents a second swap there, so at least eight field slots
    // must be filled.
    const int slot = TakeByLot(slots, random);
    std::vector<int> pool = PlayersOf(LineOf(slot));
    std::erase_if(pool, [&](int card) { return before.Has(card) || lineup.Has(card); });
    lineup.slots[slot] = TakeByLot(pool, random);
  }
  return lineup;
}

}  // namespace Backend::Rules
