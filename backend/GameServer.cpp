#include "backend/GameServer.h"

#include "backend/Secrets.h"
#include "backend/actions/Actions.h"
#include "backend/commands/Commands.h"
#include "backend/web/ServerKey.h"
#include "base/Json.h"
#include "base/Log.h"
#include "core/config/AppConfig.h"
#include "engine/device/Cipher.h"
#include "engine/device/Files.h"
#include "engine/runtime/Runtime.h"

namespace {

// The settings file: whatever somebody has written into it stays, and what is missing is made once.
class SettingsFile {
 public:
  explicit SettingsFile(std::string file) : file(std::move(file)) {
    if (this->file.empty()) return;
    try {
      if (auto text = Files::Read(this->file)) values = Json::Parse(*text).As<ValueDictionary>();
    } catch (const std::exception& error) {
      Log::Warning("The settings file is made anew: " + std::string(error.what()));
    }
  }

  int Port(const char* key) const { return values.Get(std::string_view(key)).If<int>().value_or(0); }
  void Set(const char* key, Value value) { values[std::string_view(key)] = std::move(value); }
  std::string MakeOnce(const char* key, int length) {
    if (!values.Get(std::string_view(key)).Is<std::string>()) Set(key, RandomText(length));
    return values.Get(std::string_view(key)).As<std::string>();
  }
  void Write() const { Files::Write(file, Json::Write(values), Files::Readers::Owner); }

 private:
  std::string file;
  ValueDictionary values;
};

}  // namespace

GameServer::GameServer(Runtime& runtime, GameServerOptions options)
    : interventions(runtime),
      database(options.data.empty() ? "" : options.data + "/players.sqlite"),
      players(database),
      accounts(database, players),
      web(runtime, interventions),
      assets(web),
      realtime(runtime, interventions) {
  realtime.passwordOf = [this](const std::string& uid) {
    auto player = players.Find(uid);
    return player ? std::optional(player->token) : std::nullopt;
  };
  web.On("/BlueBox/CryptoManager", [this](const WebCall& call) {
    auto secret = realtime.Encrypt(call.form.Get("SessToken"));
    return secret ? WebReply{200, ToBase64(*secret), "text/plain", {}} : WebReply{403, "", "text/plain", {}};
  });
  AddActions(*this);
  AddCommands(*this);
  Listen(options);
}

void GameServer::Action(const std::string& name, std::function<ActionReply(const WebCall&)> handler) {
  web.On(
      "/mobile/v1.8/" + name + ".json",
      [handler = std::move(handler)](const WebCall& call) {
        const ActionReply answer = handler(call);
        WebReply reply{200, Json::Write(answer.content)};
        if (!answer.session.empty()) reply.headers.emplace_back("X-Session-Id", answer.session);
        return reply;
      },
      name);
}

void GameServer::EncryptAssets(const std::string& passphrase, const std::string& salt) {
  assets.key = Cipher::DeriveKey(passphrase, salt, AppConfig::Assets::Crypto::Iterations);
}

void GameServer::Listen(const GameServerOptions& options) {
  SettingsFile settings(options.settings);
  int port = web.Listen(settings.Port("http_port"));
  address = "http://127.0.0.1:" + std::to_string(port);
  realtimePort = realtime.Listen(settings.Port("realtime_port"));
  if (!options.data.empty()) {
    ServerKey key(options.data + "/server.pem");
    securePort = web.ListenSecurely(settings.Port("https_port"), key);
    settings.Set("pinned_public_keys", ValueList{key.PublicText()});
  }
  identityKey = settings.MakeOnce("identity_key", 66);
  // Clients without a settings file have no pass phrase either.
  if (options.settings.empty()) return EncryptAssets("", "");
  settings.Set("boot_server", address);
  settings.Set("website", address + "/pages/website");
  settings.Set("http_port", port);
  settings.Set("https_port", securePort);
  settings.Set("realtime_port", realtimePort);
  EncryptAssets(settings.MakeOnce("assets_passphrase", 40), settings.MakeOnce("assets_salt", 18));
  settings.Write();
}
