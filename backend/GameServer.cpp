/*
 * Builds the server from its parts and leads requests to their handlers. The constructor connects
 * the realtime callbacks, sets up tables and features in one transaction and opens the ports, and
 * only then tells of the start and runs the timers that are due. Realtime commands arrive in
 * RunCommand, web actions in Action. Both work inside Attempt, so a handler's changes in the
 * database are either all saved or, if it throws, all undone and answered with a refusal.
 */
#include "backend/GameServer.h"

#include "backend/Secrets.h"
#include "backend/commands/shop/Shop.h"
#include "backend/web/ServerKey.h"
#include "base/Json.h"
#include "base/Log.h"
#include "core/config/AppConfig.h"
#include "engine/device/Cipher.h"
#include "engine/device/Files.h"
#include "engine/device/FolderCheck.h"
#include "engine/net/Base64.h"
#include "engine/runtime/Runtime.h"

namespace Backend {

namespace {

// The settings file. Secrets are made once, and what the server doesn't set stays as it is.
class SettingsFile {
 public:
  explicit SettingsFile(std::string file) : file(std::move(file)) {
    // The parameter has been moved from, so the member has to be asked. Without a name the values
    // stay in memory.
    if (this->file.empty()) return;
    try {
      // A file that is missing or can't be parsed leaves the values empty, and MakeOnce then makes
      // new secrets.
      if (auto text = Files::Read(this->file)) values = Json::Parse(*text).As<ValueDictionary>();
    } catch (const std::exception& error) {
      Log::Warning("The settings file can't be read and is replaced: " + std::string(error.what()));
    }
  }

  int Port(const char* key) const { return values.Get(std::string_view(key)).If<int>().value_or(0); }
  void Set(const char* key, Value value) { values[std::string_view(key)] = std::move(value); }
  std::string MakeOnce(const char* key, int length) {
    // A value that isn't text counts as missing and is replaced.
    if (!values.Get(std::string_view(key)).Is<std::string>()) Set(key, RandomText(length));
    return values.Get(std::string_view(key)).As<std::string>();
  }
  // Only the owner may read the file, because it holds secrets.
  void Write() const { Files::Write(file, Json::Write(values), Files::Readers::Owner); }

 private:
  std::string file;
  ValueDictionary values;
};

}  // namespace

GameServer::GameServer(Runtime& runtime, GameServerOptions options)
    : admin(options.admin),
      eventful(options.eventful),
      interventions(runtime),
      database(options.data.empty() ? "" : options.data + "/players.sqlite"),
      timers(runtime, database),
      players(*this),
      accounts(*this),
      web(runtime, interventions),
      assets(web),
      realtime(runtime, interventions),
      rooms(*this),
      folder(options.data) {
  if (options.seed) random.Seed(*options.seed);
  ConnectRealtime();
  // In one transaction, so that nothing is changed in a file that turns out to be from a newer version.
  database.Transact([this] {
    AddClubTables(*this);
    AddFeatures();
    database.RefuseUnknownTables();
    players.Start();
  });
  // From here on, On replaces a command's handler.
  hasStarted = true;
  // The ports open only now, when all handlers are in place, so no request can come too early.
  Listen(options);
  // Listeners of this event can already use the address and the ports.
  database.Transact([this] { events.Tell(Started{}); });
  database.WithoutWaiting([this] { timers.RunDue(); });  // after a year off these are a thousand transactions
}

// Features go one by one from the last to the first, because a container's own destructor doesn't
// promise that order.
GameServer::~GameServer() {
  lifetime.End();
  while (!features.empty()) features.pop_back();
}

void GameServer::ConnectRealtime() {
  realtime.passwordOf = [this](const std::string& uid) {
    // Computer players and unknown uids get no password here.
    const auto player = players.Find(uid);
    return player && !player->Computer() ? std::optional(player->Password()) : std::nullopt;
  };
  realtime.onReplaced = [this](const std::string& uid) {
    const Player player(*this, uid);
    player.Push("Server.Message", {{"msg", player.Text("account.used_elsewhere")}});
  };
  realtime.onLogin = [this](const std::string& uid, const ValueDictionary& parameters) {
    // Only the beginning counts, so "de-AT" gives "de". A missing locale or another language gives
    // "en".
    players.Connect({*this, uid}, parameters.Get("locale").TextOr("").starts_with("de") ? "de" : "en");
  };
  realtime.onCommand = [this](const std::string& uid, const std::string& command,
                              const ValueDictionary& request) { RunCommand({*this, uid}, command, request); };
  realtime.onGone = [this](const std::string& uid) { Guarded([&] { players.Disconnect({*this, uid}); }); };
  web.On("/BlueBox/CryptoManager", [this](const WebCall& call) {
    auto secret = realtime.Encrypt(call.form.Get("SessToken"));
    return secret ? WebReply{200, ToBase64(*secret), "text/plain", {}} : WebReply{403, "", "text/plain", {}};
  });
}

void GameServer::On(const std::string& command, std::function<void(Call&)> handler) {
  // While features are still joining, nothing is removed. Later, the old handler has to go before
  // the new one is added.
  if (hasStarted) commands.Remove(command);
  commands.Add(command, std::move(handler));
}

// An empty result means that the work is committed. When a catch block runs, Transact has already
// rolled back, so callers can answer without leaving half of a change behind. A Refusal goes to
// the caller as it is, while other exceptions are logged and become a general one.
std::optional<Refusal> GameServer::Attempt(const std::function<void()>& work) try {
  database.Transact(work);
  return {};
} catch (const Refusal& refusal) {
  return refusal;
} catch (...) {
  LogCurrentException();
  // A full or locked folder can be why saving failed, and the player can do something about that,
  // so it is looked for before the general answer. A server in memory has no folder to check.
  if (const auto trouble = folder.empty() ? std::nullopt : FolderTrouble::Find(folder))
    return Refusal(trouble->isFull ? "server.folder_full" : "server.folder_locked", folder);
  return Refusal("server.failed", "");
}

void GameServer::RunCommand(const Player& player, const std::string& command,
                            const ValueDictionary& request) {
  // The call refers to the caller's command and request, so a handler mustn't keep it for later.
  Call call{*this, player, command, request};
  // The intervention turns this empty answer into a refusal.
  if (interventions.Refuses(command, player.uid)) return call.Answer();
  const auto refusal = Attempt([&] {
    const auto handler = commands.Get(command);
    if (!handler) Refuse("server.unknown_command", command);
    handler(call);
  });
  // Sent after the rollback and outside the transaction, so the refusal isn't undone with the
  // work.
  if (refusal) call.Answer(refusal->Answer(player.Language()));
}

void GameServer::Action(const std::string& name, std::function<ActionReply(const WebCall&)> handler) {
  web.On(
      "/mobile/v1.8/" + name + ".json",
      [this, handler = std::move(handler)](const WebCall& call) {
        ActionReply answer = ValueDictionary();
        // A refusal replaces the whole answer but still goes out with status 200, so clients have
        // to look for it in the JSON.
        if (const auto refusal = Attempt([&] { answer = handler(call); }))
          answer = refusal->Answer(call.query.Get("locale"));
        WebReply reply{200, Json::Write(answer.content)};
        if (!answer.session.empty()) reply.headers.emplace_back("X-Session-Id", answer.session);
        return reply;
      },
      name);
}

void GameServer::PlayerAction(const std::string& name,
                              std::function<ValueDictionary(const WebCall&, const Player&)> handler) {
  Action(name, [this, handler = std::move(handler)](const WebCall& call) {
    // This runs as the handler of Action, inside its Attempt, so an ended session becomes an
    // ordinary refusal.
    const auto player = accounts.FindSession(call.headers.Get("x-session-id"));
    if (!player) Refuse("session_ended");
    return handler(call, *player);
  });
}

void GameServer::EncryptAssets(const std::string& passphrase, const std::string& salt) {
  // Clients have to derive the same key from the pass phrase and the salt, so the number of
  // iterations comes from the app's configuration.
  assets.key = Cipher::DeriveKey(passphrase, salt, AppConfig::Assets::Crypto::Iterations);
}

void GameServer::Listen(const GameServerOptions& options) {
  SettingsFile settings(options.settings);
  // Asks for the port of the last run, or 0 on the first. The address and the settings use the
  // port that Listen returns.
  webPort = web.Listen(settings.Port("http_port"));
  address = "http://127.0.0.1:" + std::to_string(webPort);
  assets.address = address;
  realtimePort = realtime.Listen(settings.Port("realtime_port"));
  // The server key needs a folder to lie in, so a server in memory opens no secure port.
  if (!options.data.empty()) {
    ServerKey key(options.data + "/server.pem");
    securePort = web.ListenSecurely(settings.Port("https_port"), key);
    settings.Set("pinned_public_keys", ValueList{key.PublicText()});
  }
  // Made even without a settings file. It then lasts only for this run.
  masterKey = settings.MakeOnce("identity_key", 66);
  // Without a settings file, clients decrypt with an empty pass phrase too.
  if (options.settings.empty()) return EncryptAssets("", "");
  settings.Set("boot_server", address);
  settings.Set("website", address + "/pages/website");
  settings.Set("studio_website", address + "/pages/studio");
  settings.Set("store_public_key", StoreKey(*this));
  settings.Set("ocr_endpoint", address + "/ocr/");
  settings.Set("ocr_token", ScannerToken(*this));
  settings.Set("http_port", webPort);
  settings.Set("https_port", securePort);
  settings.Set("realtime_port", realtimePort);
  EncryptAssets(settings.MakeOnce("assets_passphrase", 40), settings.MakeOnce("assets_salt", 18));
  // Comes last, when the ports are known and the secrets made. The next start reads them back, so
  // the secrets stay the same.
  settings.Write();
}

}  // namespace Backend
