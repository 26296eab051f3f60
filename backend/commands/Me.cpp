#include "backend/GameServer.h"
#include "backend/commands/Binder.h"
#include "backend/commands/standings/Standings.h"

namespace Backend {

void AddMe(GameServer& server) {
  server.On("Me.XpProgress",
            [](Call& call) { call.Answer(call.player.XpProgress(call.player.WorldMode())); });
  server.On("Shop.UpdateCoins", [](Call& call) { call.Answer({{"coins", call.player.Coins()}}); });

  server.events.On<DescribingMe>([](const DescribingMe& event) {
    const ValueList collections = Binder::Collections(event.player.Cards());
    const auto& main = collections[0].As<ValueDictionary>();
    event.user["tracking"] =
        ValueDictionary{{"rank", RankOf(event.player)},
                        {"percentage", 100 * main.At("collected").As<int>() / main.At("total").As<int>()}};
  });
}

}  // namespace Backend
