#include <cstdlib>
#include <ctime>

#include "backend/GameServer.h"
#include "backend/Secrets.h"
#include "backend/actions/Pages.h"
#include "base/text/Utf8.h"

namespace Backend {

// Signing in and out, and linking a guest with an account.
namespace {

using AccountKey = Accounts::Key;

constexpr int SignatureSeconds = 180;

bool IsRecent(const std::string& time) {
  const std::int64_t now = std::time(nullptr), then = std::strtoll(time.c_str(), nullptr, 10);
  return then > now - SignatureSeconds && then < now + SignatureSeconds;
}

// A new account's player, until he has been in the game. He goes if the account is linked with a guest, who has more to
// keep.
constexpr const char* NeverPlayed = "never_played";

// Cuts the account's name, which may be longer than a player's.
void NameAfter(const Player& player, const std::string& account) {
  if (!IsUtf8(account)) Refuse("account.bad_name");
  player.Rename(FromCodePoints(ToCodePoints(account).substr(0, Player::LongestName)));
}

class Sessions {
 public:
  explicit Sessions(GameServer& server) : server(server) {}

  ActionReply WithToken(const WebCall& call) {
    return SignIn(call, OwnerOfToken(call), call.form.Get("access_token"));
  }

  ActionReply WithDevice(const WebCall& call) {
    const std::string device = call.form.Get("device_unique_identifier");
    if (device.empty()) Refuse("Unauthorized");
    const auto guest = server.accounts.Find(AccountKey::Device, device);
    return SignIn(call, guest ? *guest : server.accounts.CreateGuest(device));
  }

  // The player is created when somebody signs in with the account for the first time.
  ActionReply WithAccount(const WebCall& call, AccountKey kind, const std::string& name) {
    if (const auto player = server.accounts.FindAccount(name)) return SignIn(call, *player);
    const Player player = server.players.Create();
    player.SetFact(NeverPlayed, true);
    NameAfter(player, name);
    return SignIn(call, server.accounts.Link(player, kind, name));
  }

  ActionReply Connect(const WebCall& call, AccountKey kind, std::string name) {
    const Player guest = OwnerOfToken(call);
    auto player = server.accounts.FindAccount(name);
    if (player && player != guest && !player->Fact(NeverPlayed).IsNull()) {
      name = player->Fact("account").TextOr(name);  // with the capitals that he signed up with
      server.accounts.Delete(*player);
      player.reset();
    }
    if (!player) {
      if (guest.Fact("chose_name").IsNull()) NameAfter(guest, name);
      return SignIn(call, server.accounts.Link(guest, kind, name), call.form.Get("access_token"));
    }
    if (player == guest) return SignIn(call, guest, call.form.Get("access_token"));
    const std::string token = RandomText(32);
    merges[token] = {guest, *player};
    return ValueDictionary{{"require_merge", ValueDictionary{{"merge_token", token}}}};
  }

  ActionReply Merge(const WebCall& call) {
    const Offer offer = merges.Get(call.form.Get("merge_token"));
    if (offer.guest != OwnerOfToken(call)) Refuse("session_ended");
    merges.Remove(call.form.Get("merge_token"));
    server.accounts.Merge(offer.guest, offer.player);
    return SignIn(call, offer.player);
  }

  ActionReply Sync(const WebCall& call) {
    const Player player = OwnerOfToken(call);
    server.players.ExpectReload(player);  // or the reload would close popups before he has seen them
    server.events.Tell(AccountSynced{player});
    return ValueDictionary();
  }

  // Signing out deletes a guest. His client has warned him of that.
  ActionReply Disconnect(const WebCall& call) {
    const std::string& token = call.form.Get("access_token");
    const auto player = server.accounts.Find(AccountKey::Token, token);
    if (!player) return ValueDictionary();
    server.accounts.Take(AccountKey::Token, token);
    if (player == server.accounts.Find(AccountKey::Device, call.form.Get("device_unique_identifier")))
      server.accounts.Delete(*player);
    else
      server.accounts.SignOut(*player);
    return ValueDictionary();
  }

 private:
  Player OwnerOfToken(const WebCall& call) const {
    const auto player = server.accounts.Find(AccountKey::Token, call.form.Get("access_token"));
    if (!player) Refuse("session_ended");
    return *player;
  }

  // `token` is one that the player has already. If it is empty, he gets a new one.
  ActionReply SignIn(const WebCall& call, const Player& player, std::string token = {}) {
    if (token.empty()) {
      token = RandomText(32);
      server.accounts.Give(player, AccountKey::Token, token);
    }
    // The game that he is playing elsewhere ends when this one connects. It mustn't sign in again by itself, or the two
    // would end each other for ever.
    std::string& latest = tokens[player.uid];
    if (latest != token && server.realtime.Find(player.uid)) server.accounts.Take(AccountKey::Token, latest);
    latest = token;
    const Value account = player.Fact("account");
    return {{{"access_token", token},
             {"user", ValueDictionary{{"uid", player.uid},
                                      {"token", player.Password()},
                                      {"region", ""},
                                      {"session_portal", "local"}}},
             // An account signs in with its name here, where others want an address. A guest has neither.
             {"profile",
              ValueDictionary{{"username", player.Name()}, {"email", account.IsNull() ? "" : account}}},
             {"web_views", PageAddresses(player, call.query.Get("locale"))}},
            server.accounts.OpenSession(player)};
  }

  GameServer& server;
  struct Offer {
    Player guest, player;
  };
  Dictionary<std::string, Offer> merges;        // offers to merge, by token
  Dictionary<std::string, std::string> tokens;  // of the players' latest sign-ins, by uid
};

}  // namespace

void AddSessionActions(GameServer& server) {
  const auto sessions = std::make_shared<Sessions>(server);
  server.events.On<SignedIn>([](const SignedIn& event) { event.player.SetFact(NeverPlayed, {}); });
  // These two give the name of the account that the caller has proved to be his.
  const auto byPassword = [&server](const WebCall& call) {
    if (!server.accounts.CheckPassword(call.form.Get("login"), call.form.Get("password")))
      Refuse("wrong_password");
    return call.form.Get("login");
  };
  const auto bySignature = [&server](const WebCall& call) {
    const std::string &uid = call.form.Get("uid"), &time = call.form.Get("signature_timestamp");
    if (!IsRecent(time) || call.form.Get("uid_signature") != server.accounts.Signature(uid, time))
      Refuse("Unauthorized");
    return uid;
  };

  server.Action("session/login_via_access_token",
                [=](const WebCall& call) { return sessions->WithToken(call); });
  server.Action("session/login_via_device", [=](const WebCall& call) { return sessions->WithDevice(call); });
  server.Action("session/login_via_credentials", [=](const WebCall& call) {
    return sessions->WithAccount(call, AccountKey::Login, byPassword(call));
  });
  server.Action("session/login_via_gigya", [=](const WebCall& call) {
    return sessions->WithAccount(call, AccountKey::Identity, bySignature(call));
  });
  server.Action("session/disconnect", [=](const WebCall& call) { return sessions->Disconnect(call); });
  // This server sends no emails.
  server.Action("session/reset_password", [](const WebCall&) -> ActionReply { Refuse("Not Found"); });

  server.Action("connect/with_credentials", [=](const WebCall& call) {
    return sessions->Connect(call, AccountKey::Login, byPassword(call));
  });
  server.Action("connect/with_gigya", [=](const WebCall& call) {
    return sessions->Connect(call, AccountKey::Identity, bySignature(call));
  });
  server.Action("merge/with_token", [=](const WebCall& call) { return sessions->Merge(call); });

  // Nobody has to consent to anything here.
  server.Action("gigya/status", [](const WebCall&) { return ValueDictionary{{"needs_optins", false}}; });
  server.Action("gigya/sync", [=](const WebCall& call) { return sessions->Sync(call); });
}

}  // namespace Backend
