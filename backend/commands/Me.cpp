#include "backend/GameServer.h"
#include "backend/catalogue/Emblems.h"
#include "backend/commands/Commands.h"

namespace {

ValueDictionary EmblemOf(const Player& player) {
  const Value& emblem = player.record.Get("emblem");
  return emblem.IsNull() ? Backend::Catalogue::FirstEmblem() : emblem.As<ValueDictionary>();
}

constexpr const char* FirstDivision = "last";  // everybody begins at the bottom

// Each level takes a hundred points more than the one before.
int PointsUpTo(int level) { return 50 * level * (level - 1); }

int ExperienceOf(const Player& player) {
  const Value& points = player.record.Get("xp");
  return points.IsNull() ? 0 : points.As<int>();
}

int LevelOf(const Player& player) {
  int level = 1;
  while (ExperienceOf(player) >= PointsUpTo(level + 1)) ++level;
  return level;
}

// A player as others see him.
ValueDictionary UserOf(const Player& player) {
  const Value& label = player.record.Get("label");
  return {{"uid", player.uid},
          {"label", label.IsNull() ? "Guest " + player.uid.substr(0, 4) : label},
          {"level_classic", LevelOf(player)},
          {"level_h2h", 1},
          {"division_icon_classic", FirstDivision},
          {"emblem", EmblemOf(player)},
          {"guest", player.record.Get("guest") != Value(false)}};
}

}  // namespace

void AddMeCommands(GameServer& server) {
  server.realtime.onLogin = [&server](RealtimeGuest& guest) {
    guest.Send("Me.User", UserOf(*server.players.Find(guest.Name())));
  };
  server.realtime.On("Me.XpProgress", [&server](RealtimeGuest& guest, const ValueDictionary&) {
    const Player player = *server.players.Find(guest.Name());
    const int level = LevelOf(player);
    return ValueDictionary{{"current_xp", ExperienceOf(player)},
                           {"current_level", level},
                           {"best_level", level},
                           {"next_level", level + 1},
                           {"current_level_xp", PointsUpTo(level)},
                           {"next_level_xp", PointsUpTo(level + 1)},
                           {"current_division_icon_classic", FirstDivision},
                           {"best_division_icon_classic", FirstDivision}};
  });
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
