/*
 * Grants and takes coins, cards and experience, and tells what a player has. `Grant` and `Take`
 * each open a transaction and make their changes through a `Booking`, which writes a ledger line
 * together with the new amount and then informs the client and the listeners. Computer players are
 * left out of this: their cards and experience are computed when asked for. A level isn't booked
 * but follows from the experience, while the table `levels` remembers how far the levels have been
 * told and which was the best.
 */
#include <algorithm>
#include <limits>

#include "backend/GameServer.h"
#include "backend/club/ComputerResults.h"

// What a player has: the part of `Player` that writes the ledger.
namespace Backend {

namespace {

// Amounts are read back as int, so no holding may exceed this. The type has 64 bits so that sums
// and products can't overflow before they are limited.
constexpr std::int64_t Most = std::numeric_limits<int>::max();
constexpr std::string_view CoinsKind = "coins", CardKind = "card";  // experience is named after its mode

int Holding(const Player& player, std::string_view kind, int card = 0) {
  return player.Server().database.Number(
      "SELECT amount FROM holdings WHERE player = ? AND kind = ? AND card = ?", {player.uid, kind, card});
}

// One grant or take.
class Booking {
 public:
  // `Take` books negated amounts, so a negative one would turn a take into a gift. Player and
  // goods are kept as references and must outlive the booking.
  Booking(const Player& player, const Goods& goods) : player(player), server(player.Server()), goods(goods) {
    if (std::min({goods.coins, goods.classicXp, goods.headToHeadXp}) < 0)
      throw std::invalid_argument("An amount of goods is negative.");
  }

  // Changes a holding, but not below 0 or beyond 32 bits. False when it has stayed the same.
  bool Add(std::string_view kind, std::int64_t wanted, int card = 0) const {
    if (wanted == 0) return false;
    // Taking 80 from 50 leaves 0, and the ledger gets the real change of -50. Whoever needs the
    // full amount has to check first, as `Take` does for coins.
    const std::int64_t before = Holding(player, kind, card),
                       after = std::clamp<std::int64_t>(before + wanted, 0, Most);
    if (after == before) return false;
    const auto line = server.database.First(
        "INSERT INTO ledger (player, time, kind, card, change, key) VALUES (?, ?, ?, ?, ?, ?) RETURNING line",
        {player.uid, server.timers.Now(), kind, card, after - before, goods.key});
    // The ledger line is written first because the holding stores its number.
    server.database.Run("INSERT OR REPLACE INTO holdings VALUES (?, ?, ?, ?, ?)",
                        {player.uid, kind, card, after, line->Long("line")});
    return true;
  }

  void AddCoins(std::int64_t coins) const {
    if (Add(CoinsKind, coins)) player.Push("Shop.UpdateCoins", {{"coins", player.Coins()}});
  }

  // Losing experience lowers the level but not `reached`, so a level that is won back isn't told
  // again. With `reached` at 3, a jump to level 5 tells `LevelReached` for 4 and then 5.
  void AddXp(Mode mode, int xp) const {
    if (xp == 0) return;
    const int levelBefore = player.Level(mode);
    if (!Add(NameOf(mode), xp)) return;
    const int level = player.Level(mode);
    // Read before the row is replaced below, because the loop needs the old value. Everybody
    // starts at level 1, so the first level told is 2.
    const int reached =
        std::max(1, server.database.Number("SELECT reached FROM levels WHERE player = ? AND mode = ?",
                                           {player.uid, NameOf(mode)}));
    server.database.Run(
        "INSERT OR REPLACE INTO levels VALUES (?, ?, ?, ?)",
        {player.uid, NameOf(mode), std::max(level, reached), std::max(level, player.BestLevel(mode))});
    if (level != levelBefore) player.PushUser();
    if (mode == player.WorldMode()) player.Push("Me.XpProgress", player.XpProgress(mode));
    for (int next = reached + 1; next <= level; ++next) Tell(LevelReached{player, mode, next});
  }

  template <class Event>
  void Tell(const Event& event) const {
    // `quiet` only silences these events. The ledger, the holdings and the pushes to the client
    // stay the same.
    if (!goods.quiet) server.events.Tell(event);
  }

 private:
  const Player& player;
  GameServer& server;
  const Goods& goods;
};

}  // namespace

// Each level takes 100 points more than the one before.
int XpForLevel(int level) { return static_cast<int>(std::min(Most, std::int64_t{50} * level * (level - 1))); }

// Levels 1 to 4 begin at 0, 100, 300 and 600 points, so 250 points are level 2. The second
// condition ends the loop where the thresholds are capped; without it, `Most` points would satisfy
// the first one forever.
int LevelForXp(int xp) {
  int level = 1;
  while (xp >= XpForLevel(level + 1) && XpForLevel(level + 1) < Most) ++level;
  return level;
}

// A key pays once per player, and a repeat returns with `paid` still false. Without a key, each
// call pays. An unknown card refuses the whole grant, including the use of the key.
Granted Player::Grant(const Goods& goods) const {
  Granted granted;
  if (Computer()) return granted;
  server->database.Transact([&] {
    const Booking booking(*this, goods);
    if (!goods.key.empty() && !Once(goods.key)) return;
    granted.paid = true;
    std::int64_t coins = goods.coins;
    std::vector<CardGained> gains;
    for (const int id : goods.cards) {
      const Card* card = FindCard(id);
      if (!card) Refuse("server.unknown_card");
      // Read again for each entry, so duplicates count: if he is one copy short of the limit and
      // gets the card twice, the first is added and the second burned.
      const int copies = Copies(id);
      if (copies == MostCopies) {
        granted.burned.push_back(id);
        coins += BurnValue(*card);
      } else {
        booking.Add(CardKind, 1, id);
        if (copies == 0) granted.fresh.push_back(id);
      }
      gains.push_back({*this, id, copies == 0});
    }
    // Includes the coins for burned cards, so that there is one ledger line and one push.
    booking.AddCoins(coins);
    booking.AddXp(Mode::Classic, goods.classicXp);
    booking.AddXp(Mode::HeadToHead, goods.headToHeadXp);
    // Told last, so that listeners find everything booked.
    for (const CardGained& gain : gains) booking.Tell(gain);
  });
  return granted;
}

// A booking would quietly stop at 0, so missing coins or cards are refused here, which also undoes
// the cards taken before. Experience may stop at 0. The key is only noted in the ledger and
// doesn't prevent a second take.
void Player::Take(const Goods& goods) const {
  if (Computer()) return;
  server->database.Transact([&] {
    const Booking booking(*this, goods);
    if (goods.coins > Coins()) Refuse("club.too_few_coins");
    for (const int id : goods.cards)
      if (!booking.Add(CardKind, -1, id)) Refuse("club.card_not_owned");
    booking.AddCoins(-goods.coins);
    booking.AddXp(Mode::Classic, -goods.classicXp);
    booking.AddXp(Mode::HeadToHead, -goods.headToHeadXp);
  });
}

void Player::BeginSeason() const {
  Take({.classicXp = Xp(Mode::Classic)});
  // `Take` doesn't lower `reached`, so without this the new season wouldn't tell the levels that
  // he had reached before. `best` stays.
  server->database.Run("UPDATE levels SET reached = 1 WHERE player = ? AND mode = ?",
                       {uid, NameOf(Mode::Classic)});
}

// The insert changes a row only if the player hasn't used the key yet. In a transaction that is
// rolled back, the key becomes free again.
bool Player::Once(const std::string& key) const {
  return server->database.Change("INSERT OR IGNORE INTO used_keys VALUES (?, ?)", {uid, key});
}

int Player::Coins() const { return Holding(*this, CoinsKind); }

int Player::Copies(int card) const {
  return Computer() ? static_cast<int>(Cards().count(card)) : Holding(*this, CardKind, card);
}

std::map<int, int> Player::Cards() const {
  std::map<int, int> cards;
  if (const ComputerPlayer* computer = Computer()) {
    // A computer player has his club's cards and some of the other clubs', more if he is stronger. The fixed seed
    // always gives the same ones.
    Random random(static_cast<std::uint32_t>(computer - ComputerPlayers().data()));
    // A strength of 3 gives 36 to 51 percent. The seed above is his position in the list, so
    // reordering the list changes the collections.
    const int percent = 12 * static_cast<int>(computer->strength) + random.Below(16);
    static const auto clubs = [] {  // kept, because a ranking asks for all computer players at once
      std::vector<std::pair<int, std::string>> clubs;
      for (const Card* card : AllCards())
        if (card->HasTeam()) clubs.emplace_back(card->id(), card->team_uid());
      return clubs;
    }();
    // No number is drawn for the cards of his own club. Another order or number of draws would
    // give him other cards.
    for (const auto& [card, club] : clubs)
      if (club == computer->club || random.Below(100) < percent) cards.emplace_hint(cards.end(), card, 1);
    return cards;
  }
  // `Take` leaves rows with an amount of 0 behind.
  for (const auto& row : server->database.Run(
           "SELECT card, amount FROM holdings WHERE player = ? AND kind = ? AND amount > 0", {uid, CardKind}))
    cards[row.Int("card")] = row.Int("amount");
  return cards;
}

int Player::Xp(Mode mode) const {
  if (const ComputerPlayer* computer = Computer())
    return server->Feature<ComputerResults>().OfCareer(*computer, mode).xp;
  return Holding(*this, NameOf(mode));
}

int Player::Level(Mode mode) const { return LevelForXp(Xp(mode)); }

// The Classic level falls when a season begins, so the best one is kept in `levels` by `AddXp`.
int Player::BestLevel(Mode mode) const {
  if (Computer() && mode == Mode::Classic) return std::max(Level(mode), Computer()->bestClassicLevel);
  return std::max(
      Level(mode),
      server->database.Number("SELECT best FROM levels WHERE player = ? AND mode = ?", {uid, NameOf(mode)}));
}

// With 250 points, the level is 2, `current_level_xp` is 100 and `next_level_xp` is 300, so the
// client can draw how far he has come between the two.
ValueDictionary Player::XpProgress(Mode mode) const {
  const int level = Level(mode);
  const Value division = User().Get("division_icon_classic");
  ValueDictionary progress{{"current_xp", Xp(mode)},
                           {"current_level", level},
                           {"best_level", BestLevel(mode)},
                           {"next_level", level + 1},
                           {"current_level_xp", XpForLevel(level)},
                           {"next_level_xp", XpForLevel(level + 1)},
                           {"current_division_icon_classic", division},
                           {"best_division_icon_classic", division}};
  server->events.Tell(DescribingProgress{*this, progress});
  return progress;
}

}  // namespace Backend
