#include "backend/GameServer.h"
#include "backend/actions/Pages.h"
#include "backend/commands/shop/Shop.h"
#include "engine/device/Machine.h"

namespace Backend {

// Tells clients where to find everything else.
void AddBootActions(GameServer& server) {
  server.Action("version", [](const WebCall&) -> ValueDictionary { return {{"version", AppVersion}}; });
  server.Action("boot", [&server](const WebCall& call) -> ValueDictionary {
    // This server has no tunnel. But without its own port here, a client that can't connect would look for a tunnel on
    // the default port, where another program may answer.
    return {{"smartfox", ValueDictionary{{"host", "127.0.0.1"},
                                         {"zone", "Game"},
                                         {"port", server.RealtimePort()},
                                         {"bluebox_port", server.WebPort()}}},
            {"features",
             ValueDictionary{{"code_redeem", true}, {"enter_code_bonus", true}, {"buy_random_card", true}}},
            {"prefill_code", PrefillCode(server)},
            {"assets", ValueDictionary{{"manifest", "/assets/manifest.json"}}},
            {"locales", ValueDictionary{{"available", ValueList{"en", "de"}}}},
            {"web_signup", ValueDictionary{{"url", PageAddress(server, call.form.Get("locale"), "signup")}}}};
  });
}

}  // namespace Backend
