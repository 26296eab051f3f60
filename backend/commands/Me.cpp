/*
 * Answers the client's requests for its own experience and coins, and keeps the figures for
 * analytics current. Describing a player records the figures that went out with it. A disconnect
 * drops that record, while a finished match or the first copy of a card compares it with fresh
 * figures and pushes the user again only if they differ.
 */
#include "backend/GameServer.h"
#include "backend/club/MatchPay.h"
#include "backend/commands/Binder.h"
#include "backend/commands/standings/Standings.h"

namespace Backend {

namespace {

// A player's rank and the share of cards that he has, which his client reports to analytics.
class Tracking {
 public:
  explicit Tracking(GameServer& server) {
    server.events.On<DescribingMe>([this](const DescribingMe& event) {
      event.user["tracking"] = told[event.player.uid] = Of(event.player);
    });
    server.events.On<Disconnected>([this](const Disconnected& event) { told.Remove(event.player.uid); });
    server.events.On<MatchEnded>([this](const MatchEnded& event) { Follow(event.own.player); });
    server.events.On<CardGained>([this](const CardGained& event) {
      if (event.isFirstCopy) Follow(event.player);
    });
  }

 private:
  static ValueDictionary Of(const Player& player) {
    const ValueList collections = Binder::Collections(player.Cards());
    const auto& main = collections[0].As<ValueDictionary>();
    // The percentage is an integer division that rounds down: 37 of 150 cards give 3700 / 150 =
    // 24.
    return {{"rank", RankOf(player)},
            {"percentage", 100 * main.At("collected").As<int>() / main.At("total").As<int>()}};
  }
  void Follow(const Player& player) {
    if (player.IsConnected() && told.Get(player.uid) != Value(Of(player))) player.PushUser();
  }

  ValueDictionary told;  // what each connected player was told last, by uid
};

}  // namespace

void AddMe(GameServer& server) {
  server.On("Me.XpProgress",
            [](Call& call) { call.Answer(call.player.XpProgress(call.player.WorldMode())); });
  server.On("Shop.UpdateCoins", [](Call& call) { call.Answer({{"coins", call.player.Coins()}}); });
  server.Feature<Tracking>();
}

}  // namespace Backend
