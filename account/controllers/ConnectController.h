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

class ConnectController : public Service, public IConnectController {
 public:
  void ConnectWithSignup() override { Wait().WithSignup(Guest()); }
  void ConnectWithCredentials(const std::string& login, const std::string& password) override {
    Wait().WithCredentials(login, password, Guest());
  }
  void ConnectWithFacebook(const std::string& facebookAccessToken) override {
    Wait().WithFacebook(facebookAccessToken, Guest());
  }
  void ConnectWithGoogle(const std::string& googleIdToken) override {
    Wait().WithGoogle(googleIdToken, Guest());
  }
  void ConnectWithGigya(const std::string& uid, const std::string& signature,
                        const std::string& timestamp) override {
    Wait().WithGigya(uid, signature, timestamp, Guest());
  }
  void MergeWithToken(const std::string& mergeToken) override { Wait().MergeWithToken(mergeToken, Guest()); }

 private:
  void PostConstruct() override;
  IConnectTeller& Wait();
  std::string Guest() const { return SessionController->Current().access_token(); }
  void OnReply(const Qel::Remote::ServerEvent& event);

  // Set up before this one, so it hears each reply first: what follows from a link reads the session.
  Injected<ISessionController> SessionController{this};
  Injected<IConnectTeller> Teller{this};
  Injected<AnyConnectApiBinder> Connects{this};
  Injected<MergeApiBinder> Merges{this};
  Injected<Qel::Suspending::ISuspender> Suspender{this};
  Injected<Core::Services::ILevelLoader> LevelLoader{this};
  Injected<Qel::Hooks::IHook> PostLogin{this, Core::Hooks::HookMoment::PostLogin};
};

}  // namespace Account::Controllers
