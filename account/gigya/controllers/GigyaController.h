/*
 * Declares the one place that knows who is signed in at the identity service. Callers open a
 * screen and return at once; the outcome comes later as a signal, and Session() then holds the
 * details. This session is separate from the game server's own, which other controllers look
 * after.
 */
#pragma once

#include "account/gigya/services/IGigyaAuthentication.h"
#include "framework/i18n/IBabel.h"

namespace Gigya::Controllers {

// Opens the identity service's screens and remembers who has signed in there.
class IGigyaController {
 public:
  virtual ~IGigyaController() = default;
  // The reference is good until the next sign-in or logout replaces the session, so copy what is
  // needed for longer.
  virtual const Models::GigyaSession& Session() const = 0;
  Signal<> LoginSignal, RegisterSignal;  // the player begins to sign in, or to register
  Signal<> AuthenticateSignal;           // he has signed in
  // Carries the errors of signing in or registering; those of the profile and consent screens are
  // heard on Authentication directly.
  Signal<std::shared_ptr<Core::Models::Error>> ErrorSignal;
  virtual void Register() = 0;
  virtual void Login() = 0;
  virtual void Logout() = 0;
  virtual void OpenProfile() = 0;
  virtual void OpenOptins() = 0;
};

class GigyaController : public Service, public IGigyaController {
 public:
  static constexpr const char* ScreenSetRegistrationLogin = "Brivantor-RegistrationLogin";
  static constexpr const char* ScreenSetProfile = "Brivantor-ProfileUpdate";
  static constexpr const char* StartScreenRegistration = "gigya-register-screen";
  static constexpr const char* StartScreenLogin = "gigya-login-screen";
  static constexpr const char* StartScreenOptins = "gigya-complete-customoptins-screen";

  const Models::GigyaSession& Session() const override { return *session; }
  void Register() override;
  void Login() override;
  void Logout() override;
  void OpenProfile() override;
  void OpenOptins() override;

 private:
  void PostConstruct() override;
  void OnLogin(const std::shared_ptr<Models::GigyaSession>& answer);
  ApiObject Parameters(const char* startScreen = nullptr) const;

  Injected<Services::IGigyaAuthentication> Authentication{this};
  Injected<Qel::I18n::IBabel> Babel{this};
  // Starts out empty and isn't null, which Session() relies on.
  std::shared_ptr<const Models::GigyaSession> session = Make<Models::GigyaSession>();
};

}  // namespace Gigya::Controllers
