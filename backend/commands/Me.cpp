#include "backend/GameServer.h"
#include "backend/catalogue/Emblems.h"
#include "backend/commands/Commands.h"

namespace {

ValueDictionary EmblemOf(const Player& player) {
  const Value& emblem = player.record.Get("emblem");
  return emblem.IsNull() ? Backend::Catalogue::FirstEmblem() : emblem.As<ValueDictionary>();
}

// A player as others see him.
ValueDictionary UserOf(const Player& player) {
  const Value& label = player.record.Get("label");
  return {
      {"uid", player.uid},          {"label", label.IsNull() ? "Guest " + player.uid.substr(0, 4) : label},
      {"level_classic", 1},         {"level_h2h", 1},
      {"emblem", EmblemOf(player)}, {"guest", player.record.Get("guest") != Value(false)}};
}

}  // namespace

void AddMeCommands(GameServer& server) {
  server.realtime.onLogin = [&server](RealtimeGuest& guest) {
    guest.Send("Me.User", UserOf(*server.players.Find(guest.Name())));
  };
  server.realtime.On("Me.EditEmblem", [&server](RealtimeGuest& guest, const ValueDictionary&) {
    return ValueDictionary{{"emblem", EmblemOf(*server.players.Find(guest.Name()))},
                           {"editable_layers", Backend::Catalogue::EditableEmblemLayers()}};
  });
  server.realtime.On("Me.SaveEmblem", [&server](RealtimeGuest& guest, const ValueDictionary& wanted) {
    Player player = *server.players.Find(guest.Name());
    player.record["emblem"] = ValueDictionary{{"layers", wanted.Get("layers")}};
    server.players.Save(player);
    guest.Send("Me.User", UserOf(player));
    return ValueDictionary{{"emblem", EmblemOf(player)}};
  });
}
