#include <ctime>

#include "backend/GameServer.h"
#include "base/text/Utf8.h"

namespace Backend {

// Stands in for the identity service, which another company would run. It keeps the accounts, and signs a proof of
// identity for everybody who gives the right password.
namespace {

ValueDictionary Vouch(const GameServer& server, const std::string& account) {
  const std::string now = std::to_string(std::time(nullptr));
  return {{"UID", account},
          {"UIDSignature", server.accounts.Signature(account, now)},
          {"signatureTimestamp", now},
          {"provider", "site"},
          {"isVerified", true}};
}

}  // namespace

void AddIdentityActions(GameServer& server) {
  server.Action("identity/register", [&server](const WebCall& call) {
    const std::string& account = call.form.Get("account");
    if (ToCodePoints(account).size() < Player::ShortestNewName) Refuse("account.short_name");
    if (!server.accounts.Register(account, call.form.Get("password"))) Refuse("account.taken", account);
    return Vouch(server, account);
  });
  server.Action("identity/login", [&server](const WebCall& call) {
    const std::string &account = call.form.Get("account"), &password = call.form.Get("password");
    if (!server.accounts.HasPassword(account)) {
      if (!server.accounts.FindAccount(account)) Refuse("account.unknown", account);
      server.accounts.SetPassword(account, password);
    } else if (!server.accounts.CheckPassword(account, password)) {
      Refuse("account_password_wrong", account);
    }
    return Vouch(server, account);
  });
}

}  // namespace Backend
