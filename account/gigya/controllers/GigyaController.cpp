/*
 * Opens the identity service's screens in the player's language and keeps the session that comes
 * back. A valid answer is stored and then announced by AuthenticateSignal, while errors are passed
 * on through ErrorSignal.
 */
#include "account/gigya/controllers/GigyaController.h"

namespace Gigya::Controllers {

void GigyaController::PostConstruct() {
  Authentication->LoginSuccess.AddListener(lifetime, this, &GigyaController::OnLogin);
  Authentication->LoginError.AddListener(lifetime, ErrorSignal);
}

void GigyaController::OnLogin(const std::shared_ptr<Models::GigyaSession>& answer) {
  // An incomplete answer changes nothing: the earlier session stays and no signal goes out.
  if (!answer->IsValid()) return;
  // Stored before the signal, because its listeners read Session() at once.
  session = answer;
  AuthenticateSignal.Dispatch();
}

ApiObject GigyaController::Parameters(const char* startScreen) const {
  ApiObject parameters;
  // Without a start screen the key is left out altogether, as OpenProfile does.
  if (startScreen) parameters["startScreen"] = startScreen;
  parameters["lang"] = Babel->CurrentLocale().Iso2();
  return parameters;
}

void GigyaController::Login() {
  LoginSignal.Dispatch();
  Authentication->LoginOrRegister(ScreenSetRegistrationLogin, Parameters(StartScreenLogin));
}

void GigyaController::Register() {
  RegisterSignal.Dispatch();
  Authentication->LoginOrRegister(ScreenSetRegistrationLogin, Parameters(StartScreenRegistration));
}

void GigyaController::Logout() {
  // An empty session rather than null, so Session() can still be dereferenced and IsValid() is
  // false.
  session = Make<Models::GigyaSession>();
  Authentication->Logout();
}

void GigyaController::OpenProfile() { Authentication->ShowScreenSet(ScreenSetProfile, Parameters()); }

void GigyaController::OpenOptins() {
  Authentication->ShowScreenSet(ScreenSetRegistrationLogin, Parameters(StartScreenOptins));
}

}  // namespace Gigya::Controllers
