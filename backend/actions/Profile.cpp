#include "backend/GameServer.h"
#include "backend/actions/Actions.h"

// What a game server may want of a player between his sign-in and his first match. This one lets everybody play at once.
namespace {

std::optional<Player> Sender(const GameServer& server, const WebCall& call) {
  return server.accounts.FindSession(call.headers.Get("x-session-id"));
}

}  // namespace

void AddProfileActions(GameServer& server) {
  server.Action("terms/status", [](const WebCall&) {
    return ValueDictionary{{"needs_terms", false}, {"needs_contest", false}, {"needs_corvan_guest", false}};
  });
  server.Action("terms/accept", [&server](const WebCall& call) {
    auto player = Sender(server, call);
    if (!player) return ValueDictionary{{"error", "session_ended"}};
    if (const std::string* guest = call.form.Find("corvan_guest")) {
      player->record["corvan_guest"] = *guest == "1";
      server.players.Save(*player);
    }
    return ValueDictionary();
  });
}
