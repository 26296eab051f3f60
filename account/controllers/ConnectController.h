#pragma once

#include "account/controllers/LoginController.h"
#include "account/controllers/SessionController.h"

namespace Account::Controllers {

class IRequireMergeController {
 public:
  virtual ~IRequireMergeController() = default;
  Signal<std::shared_ptr<Models::MergeInfo>> RequireMergeSignal;
};

// Links the guest who is signed in with an account, so that he keeps what he has. The server may find that the account
// has a player of its own already; then both can be merged.
class IConnectController : public IRequireRegistrationController, public IRequireMergeController {
 public:
  Signal<> SuccessSignal;
  Signal<std::shared_ptr<Core::Models::Error>> FailureSignal;  // also when the player doesn't want to merge

  virtual void ConnectWithSignup() = 0;
  virtual void ConnectWithCredentials(const std::string& login, const std::string& password) = 0;
  virtual void ConnectWithFacebook(const std::string& facebookAccessToken) = 0;
  virtual void ConnectWithGoogle(const std::string& googleIdToken) = 0;
  virtual void ConnectWithGigya(const std::string& uid, const std::string& signature,
                                const std::string& timestamp) = 0;
  virtual void MergeWithToken(const std::string& mergeToken) = 0;
};

class ConnectController : public AccountController, public IConnectController {
 public:
  void ConnectWithSignup() override;
  void ConnectWithCredentials(const std::string& login, const std::string& password) override;
  void ConnectWithFacebook(const std::string& facebookAccessToken) override;
  void ConnectWithGoogle(const std::string& googleIdToken) override;
  void ConnectWithGigya(const std::string& uid, const std::string& signature,
                        const std::string& timestamp) override;
  void MergeWithToken(const std::string& mergeToken) override;

 private:
  void PostConstruct() override;
  void AskAsGuest(const char* action, ApiObject request);
  void OnReply(const ServerEvent& event);

  // Set up before this controller, so that the session knows each reply first: what follows from a link reads it.
  Injected<ISessionController> SessionController{this};
  Injected<Core::Services::ILevelLoader> LevelLoader{this};
  Injected<Qel::Hooks::IHook> PostLogin{this, Core::Hooks::HookMoment::PostLogin};
};

}  // namespace Account::Controllers
