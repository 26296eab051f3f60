/*
 * Stores each person's place in a cup and pays for it. The stored row is also the guard against a
 * second payment, and the rows with rank 1 decide who may enter a lobby for winners.
 */
#include "backend/commands/cups/CupPrizes.h"

#include "backend/GameServer.h"
#include "backend/commands/Achievements.h"
#include "backend/commands/Connection.h"
#include "backend/commands/shop/Shop.h"

namespace Backend {

namespace {

struct Prize {
  int coins = 0;
  const Pack* pack = nullptr;
  int score = 0;
};
constexpr Prize Prizes[] = {{600, &StandardPack, 10}, {300, &BasicPack, 5}, {100, nullptr, 2}};

bool HasWonCup(const Player& player) {
  return player.Server().database.Number("SELECT 1 FROM cup_ranks WHERE player = ? AND rank = 1",
                                         {player.uid});
}

}  // namespace

void AddCupPrizes(GameServer& server) {
  server.database.Tables("cup_ranks", {R"(CREATE TABLE cup_ranks (
      player TEXT NOT NULL REFERENCES players ON DELETE CASCADE,
      cup TEXT NOT NULL,
      rank INTEGER NOT NULL,
      PRIMARY KEY (player, cup)) STRICT)"});
  server.events.On<GuestMerged>([&server](const GuestMerged& event) {
    // If both took part in the same cup, the better place stays: 3 and 2 leave 2.
    server.database.Run(
        "INSERT INTO cup_ranks SELECT ?, cup, rank FROM cup_ranks WHERE player = ? "
        "ON CONFLICT DO UPDATE SET rank = min(rank, excluded.rank)",
        {event.player.uid, event.guest.uid});
  });
}

void AwardCup(const Player& player, const Rules::Fixture& fixture, int rank) {
  GameServer& server = player.Server();
  // Asked before the insert, because afterwards this very win would be found and no win would be
  // the first.
  const bool isFirstWin = rank == 1 && !HasWonCup(player);
  // A second call for the same cup inserts nothing and ends here, before anything is paid or told.
  if (!server.database.Change("INSERT OR IGNORE INTO cup_ranks VALUES (?, ?, ?)",
                              {player.uid, fixture.Uid(), rank}))
    return;
  // From rank 4 on the prize is empty, but `CupEnded` is still told, with a score of 0.
  const Prize prize = rank <= std::ssize(Prizes) ? Prizes[rank - 1] : Prize();
  if (prize.coins) {
    const ValueDictionary cup = Phrase("cups.label_" + std::string(fixture.Kind().brand));
    Award(player, {.coins = prize.coins * fixture.Kind().coinFactor, .key = "cup/" + fixture.Uid()},
          Phrase("cups.prize." + std::to_string(rank), {{"cup", cup}}));
  }
  server.events.Tell(CupEnded{player, std::string(fixture.Kind().brand), rank, prize.score});
  if (prize.pack) OpenPack(player, *prize.pack);  // opens after the congratulations
  // Only a first win changes what `MayEnter` answers.
  if (isFirstWin) PushConfig(player);
}

bool MayEnter(const Player& player, const Rules::CupLobby& lobby) {
  return !lobby.isForWinners || HasWonCup(player);
}

}  // namespace Backend
