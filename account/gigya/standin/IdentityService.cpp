/*
 * Answers the operations that AndroidGigyaAuthentication calls, under the same bridge class, and
 * sends its messages to that component's object. The constructor registers a handler for each
 * operation, and results go back through Answer as a message name with text. Whether somebody is
 * signed in rests on one stored credential: SignIn writes it, Logout deletes it, and CheckSession
 * and ShowScreenSet read it.
 */
#include "account/gigya/standin/IdentityService.h"

#include "account/gigya/controllers/GigyaController.h"
#include "account/gigya/services/AndroidGigyaAuthentication.h"
#include "account/gigya/standin/IdentityScreen.h"
#include "base/Json.h"
#include "engine/device/Credentials.h"
#include "engine/runtime/Runtime.h"

namespace Gigya::StandIn {

using Controllers::GigyaController;
using Services::AndroidGigyaAuthentication;

namespace {

constexpr const char* AccountKey = "IdentityService.Account";  // who is signed in, also after a restart

}  // namespace

IdentityService::IdentityService(Runtime& runtime) : runtime(runtime) {
  auto& operations = runtime.System<NativeBridge>().Class(AndroidGigyaAuthentication::BridgeClass).operations;
  const auto on = [&](const char* name, std::function<void(const NativeArguments&)> act) {
    // The bridge expects a value from each operation, so the handler is wrapped to return an empty
    // one. It is copied into the wrapper, since the parameter is gone once the helper returns.
    operations[name] = [act](const NativeArguments& arguments) {
      act(arguments);
      return NativeValue();
    };
  };
  on("CheckSession", [this](const NativeArguments&) { CheckSession(); });
  on("Login", [this](const NativeArguments& arguments) {
    // Argument 1 holds the parameters as JSON. The screen set in argument 0 isn't needed here, as
    // the start screen among the parameters decides.
    SignIn(Json::Parse(std::get<std::string>(arguments.at(1))).As<ValueDictionary>());
  });
  on("ShowScreenSet",
     [this](const NativeArguments& arguments) { ShowScreenSet(std::get<std::string>(arguments.at(0))); });
  // Answers at once with an empty object, whatever method was asked for.
  on("Send", [this](const NativeArguments&) { Answer("OnSendSuccess", "{}"); });
  // Sends no message back. The next CheckSession answers with OnCheckSessionInvalid.
  on("Logout", [this](const NativeArguments&) { this->runtime.System<Credentials>().Delete(AccountKey); });
}

void IdentityService::Answer(const char* message, std::string text) const {
  runtime.System<NativeBridge>().Send(AndroidGigyaAuthentication::ObjectName, message, std::move(text));
}

void IdentityService::CheckSession() const {
  // Only the presence of the key counts; the server isn't asked.
  const bool isSignedIn = runtime.System<Credentials>().Has(AccountKey);
  Answer(isSignedIn ? "OnCheckSessionValid" : "OnCheckSessionInvalid");
}

void IdentityService::SignIn(const ValueDictionary& parameters) {
  // Without a start screen, or with a different one, the login variant opens.
  const bool isNew = parameters.Get("startScreen") == Value(GigyaController::StartScreenRegistration);
  IdentityScreen::Open(isNew ? IdentityScreen::Kind::Register : IdentityScreen::Kind::Login, "",
                       {[this](const ValueDictionary& session) {
                          // Stored before the answer goes out, so that a session check made in
                          // response already finds the account.
                          runtime.System<Credentials>().SetString(AccountKey, ToText(session.Get("UID")));
                          Answer("OnLoginSuccess", Json::Write(session));
                        },
                        [this] { Answer("OnLoginCancel"); }});
}

void IdentityService::ShowScreenSet(const std::string& screenSet) {
  const bool isProfile = screenSet == GigyaController::ScreenSetProfile;
  // A profile needs an account, so no screen opens without one. Any other screen set is treated as
  // a consent, which needs no sign-in.
  if (isProfile && !runtime.System<Credentials>().Has(AccountKey)) return Answer("OnLoginRequired");
  IdentityScreen::Open(isProfile ? IdentityScreen::Kind::Profile : IdentityScreen::Kind::Optins,
                       runtime.System<Credentials>().GetString(AccountKey),
                       {[this](const ValueDictionary&) { Answer("OnShowScreenSetSuccess"); },
                        [this] { Answer("OnShowScreenSetCancel"); }});
}

}  // namespace Gigya::StandIn
