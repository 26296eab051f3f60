#include "backend/GameServer.h"
#include "backend/catalogue/Emblems.h"

namespace Backend {

void AddMe(GameServer& server) {
  server.On("Me.XpProgress",
            [](Call& call) { call.Answer(call.player.XpProgress(call.player.WorldMode())); });
  server.On("Shop.UpdateCoins", [](Call& call) { call.Answer({{"coins", call.player.Coins()}}); });
  server.On("Me.EditEmblem", [](Call& call) {
    call.Answer({{"emblem", call.player.Emblem()}, {"editable_layers", Catalogue::EditableEmblemLayers()}});
  });
  server.On("Me.SaveEmblem", [](Call& call) {
    const auto emblem = Catalogue::EmblemOfLayers(call.request.Get("layers"));
    if (!emblem) Refuse("account.bad_emblem");
    call.player.SetFact("emblem_layers", emblem->At("layers"));
    call.player.Push("Me.User", call.player.User());
    call.Answer({{"emblem", *emblem}});
  });
}

}  // namespace Backend
