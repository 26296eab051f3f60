/*
 * Splits the account requests into two interfaces, one for signing in and out and one for linking
 * a guest, over a common base that does the sending. The methods return nothing, so a caller
 * learns of success or failure from the answer to the action. Neither teller keeps a token or a
 * password: whatever a request needs is passed in or read from the device at the time of the call.
 */
#pragma once

#include <string>

#include "core/controllers/tellers/TellerWithClientInfo.h"
#include "framework/remote/IActionApi.h"

namespace Account::Controllers {

// Asks the web server to sign the player in or out. The reply comes on the dispatcher of the action API.
class ISessionTeller {
 public:
  virtual ~ISessionTeller() = default;
  virtual void LoginViaAccessToken(const std::string& accessToken) = 0;
  virtual void LoginViaCredentials(const std::string& login, const std::string& password) = 0;
  // Takes no argument because the implementation reads the device's unique identifier itself.
  virtual void LoginViaDevice() = 0;
  virtual void LoginViaFacebook(const std::string& facebookAccessToken) = 0;
  virtual void LoginViaGoogle(const std::string& googleIdToken) = 0;
  // The three strings belong to one answer of the identity service and must be passed on together
  // and unchanged, as the signature vouches for the others. The compiler can't notice a swapped
  // pair.
  virtual void LoginViaGigya(const std::string& uid, const std::string& signature,
                             const std::string& timestamp) = 0;
  virtual void Disconnect(const std::string& accessToken) = 0;
};

// Asks to link the guest who has this access token with an account.
class IConnectTeller {
 public:
  virtual ~IConnectTeller() = default;
  // In this interface the guest's token is the last parameter of each method, after whatever
  // identifies the account.
  virtual void WithSignup(const std::string& accessToken) = 0;
  virtual void WithCredentials(const std::string& login, const std::string& password,
                               const std::string& accessToken) = 0;
  virtual void WithFacebook(const std::string& facebookAccessToken, const std::string& accessToken) = 0;
  virtual void WithGoogle(const std::string& googleIdToken, const std::string& accessToken) = 0;
  virtual void WithGigya(const std::string& uid, const std::string& signature, const std::string& timestamp,
                         const std::string& accessToken) = 0;
  // Takes two tokens of the same type: the merge token comes first, the guest's own second.
  virtual void MergeWithToken(const std::string& mergeToken, const std::string& accessToken) = 0;
};

// Common base of both tellers. Ask is protected, so callers reach it only through a method that
// fixes the action and its field names.
class AccountTeller : public Core::Controllers::Tellers::TellerWithClientInfo {
 protected:
  // Between what the client says of itself and the device's model.
  void Ask(const char* action, const Qel::Remote::ApiObject& data) const;
  // Open to the derived classes, since SessionTeller::Disconnect sends without the fields that Ask
  // would add.
  Injected<Qel::Remote::IActionApi> Api{this};
};

class SessionTeller : public AccountTeller, public ISessionTeller {
 public:
  void LoginViaAccessToken(const std::string& accessToken) override;
  void LoginViaCredentials(const std::string& login, const std::string& password) override;
  void LoginViaDevice() override;
  void LoginViaFacebook(const std::string& facebookAccessToken) override;
  void LoginViaGoogle(const std::string& googleIdToken) override;
  void LoginViaGigya(const std::string& uid, const std::string& signature,
                     const std::string& timestamp) override;
  void Disconnect(const std::string& accessToken) override;
};

class ConnectTeller : public AccountTeller, public IConnectTeller {
 public:
  void WithSignup(const std::string& accessToken) override;
  void WithCredentials(const std::string& login, const std::string& password,
                       const std::string& accessToken) override;
  void WithFacebook(const std::string& facebookAccessToken, const std::string& accessToken) override;
  void WithGoogle(const std::string& googleIdToken, const std::string& accessToken) override;
  void WithGigya(const std::string& uid, const std::string& signature, const std::string& timestamp,
                 const std::string& accessToken) override;
  void MergeWithToken(const std::string& mergeToken, const std::string& accessToken) override;
};

}  // namespace Account::Controllers
