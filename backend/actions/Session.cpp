#include <cstdlib>
#include <ctime>

#include "backend/GameServer.h"
#include "backend/Secrets.h"
#include "backend/actions/Actions.h"
#include "backend/actions/Pages.h"
#include "core/services/IdentitySignature.h"

// Signing in and out, and linking a guest with an account.
namespace {

using AccountKey = Accounts::Key;
using Handler = std::function<ActionReply(const WebCall&)>;

constexpr int SignatureSeconds = 180;

ActionReply Refuse(const char* reason) { return ValueDictionary{{"error", reason}}; }

class Sessions {
 public:
  explicit Sessions(GameServer& server) : server(server) {}

  ActionReply WithToken(const WebCall& call) {
    const std::string token = call.form.Get("access_token");
    const auto player = server.accounts.Find(AccountKey::Token, token);
    return player ? SignIn(call, *player, token) : Refuse("session_ended");
  }

  ActionReply WithDevice(const WebCall& call) {
    const std::string device = call.form.Get("device_unique_identifier");
    if (device.empty()) return Refuse("Unauthorized");
    const auto guest = server.accounts.Find(AccountKey::Device, device);
    return SignIn(call, guest ? *guest : server.accounts.CreateGuest(device));
  }

  // An account's player comes into being when somebody first plays with it.
  ActionReply WithAccount(const WebCall& call, AccountKey kind, const std::string& name) {
    if (const auto player = server.accounts.Find(kind, name)) return SignIn(call, *player);
    Player player = server.players.Create();
    player.record["label"] = name;
    return SignIn(call, server.accounts.Link(player, kind, name));
  }

  ActionReply Connect(const WebCall& call, AccountKey kind, const std::string& name) {
    const auto guest = server.accounts.Find(AccountKey::Token, call.form.Get("access_token"));
    if (!guest) return Refuse("session_ended");
    const auto player = server.accounts.Find(kind, name);
    if (!player) return SignIn(call, server.accounts.Link(*guest, kind, name), call.form.Get("access_token"));
    if (player->uid == guest->uid) return SignIn(call, *player, call.form.Get("access_token"));
    const std::string token = RandomText(32);
    merges[token] = player->uid;
    return ValueDictionary{{"require_merge", ValueDictionary{{"merge_token", token}}}};
  }

  ActionReply Merge(const WebCall& call) {
    const auto guest = server.accounts.Find(AccountKey::Token, call.form.Get("access_token"));
    const std::string token = call.form.Get("merge_token");
    const auto player = server.players.Find(merges.Get(token));
    if (!guest || !player) return Refuse("session_ended");
    merges.Remove(token);
    return SignIn(call, server.accounts.Merge(*guest, *player));
  }

  ActionReply TakeAccountName(const WebCall& call) {
    auto player = server.accounts.Find(AccountKey::Token, call.form.Get("access_token"));
    if (!player) return Refuse("session_ended");
    if (player->record.Has("account")) player->record["label"] = player->record.Get("account");
    server.players.Save(*player);
    return ValueDictionary();
  }

  // A guest has been told that everything is gone then, so his device opens his player no more.
  ActionReply Disconnect(const WebCall& call) {
    const std::string &token = call.form.Get("access_token"),
                      &device = call.form.Get("device_unique_identifier");
    const auto player = server.accounts.Find(AccountKey::Token, token),
               guest = server.accounts.Find(AccountKey::Device, device);
    if (player && guest && player->uid == guest->uid) server.accounts.Take(AccountKey::Device, device);
    server.accounts.Take(AccountKey::Token, token);
    return ValueDictionary();
  }

 private:
  // `token` opens this player already; without one he gets a new one.
  ActionReply SignIn(const WebCall& call, const Player& player, std::string token = {}) {
    if (token.empty()) {
      token = RandomText(32);
      server.accounts.Give(player, AccountKey::Token, token);
    }
    return {{{"access_token", token},
             {"user",
              ValueDictionary{
                  {"uid", player.uid}, {"token", player.token}, {"region", ""}, {"session_portal", "local"}}},
             {"profile", ValueDictionary{{"username", player.record.Get("label")}}},
             {"web_views", PageAddresses(server, call.query.Get("locale"))}},
            server.accounts.OpenSession(player)};
  }

  GameServer& server;
  Dictionary<std::string, std::string> merges;  // offered ones: their token to the player's uid
};

}  // namespace

void AddSessionActions(GameServer& server) {
  const auto sessions = std::make_shared<Sessions>(server);
  const auto knowsPassword = [&server](const WebCall& call) {
    return server.accounts.CheckPassword(call.form.Get("login"), call.form.Get("password"));
  };
  const auto isVouchedFor = [&server](const WebCall& call) {
    const std::string& time = call.form.Get("signature_timestamp");
    return std::abs(std::time(nullptr) - std::atoll(time.c_str())) < SignatureSeconds &&
           call.form.Get("uid_signature") ==
               Core::Services::IdentitySignature(server.IdentityKey(), call.form.Get("uid"), time);
  };

  server.Action("session/login_via_access_token",
                [=](const WebCall& call) { return sessions->WithToken(call); });
  server.Action("session/login_via_device", [=](const WebCall& call) { return sessions->WithDevice(call); });
  server.Action("session/login_via_credentials", [=](const WebCall& call) {
    return knowsPassword(call) ? sessions->WithAccount(call, AccountKey::Login, call.form.Get("login"))
                               : Refuse("wrong_password");
  });
  server.Action("session/login_via_gigya", [=](const WebCall& call) {
    return isVouchedFor(call) ? sessions->WithAccount(call, AccountKey::Identity, call.form.Get("uid"))
                              : Refuse("Unauthorized");
  });
  server.Action("session/disconnect", [=](const WebCall& call) { return sessions->Disconnect(call); });
  // This server sends no letters.
  server.Action("session/reset_password", [](const WebCall&) { return Refuse("Not Found"); });

  server.Action("connect/with_credentials", [=](const WebCall& call) {
    return knowsPassword(call) ? sessions->Connect(call, AccountKey::Login, call.form.Get("login"))
                               : Refuse("wrong_password");
  });
  server.Action("connect/with_gigya", [=](const WebCall& call) {
    return isVouchedFor(call) ? sessions->Connect(call, AccountKey::Identity, call.form.Get("uid"))
                              : Refuse("Unauthorized");
  });
  server.Action("merge/with_token", [=](const WebCall& call) { return sessions->Merge(call); });

  // Nobody has to consent to anything here.
  server.Action("gigya/status", [](const WebCall&) { return ValueDictionary{{"needs_optins", false}}; });
  server.Action("gigya/sync", [=](const WebCall& call) { return sessions->TakeAccountName(call); });
}
