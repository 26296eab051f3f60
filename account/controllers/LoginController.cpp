/*
 * Sends one request for each way to sign in and reports the replies that don't yield a player.
 * Each method only fills in its own keys; AskWithClientInfo adds the rest, and OnReply hears the
 * outcome of all of them.
 */
#include "account/controllers/LoginController.h"

namespace Account::Controllers {

using namespace Message::Mobile;
using Text = const std::string&;

// Before "::" C++ looks up only namespaces and types, so Session means the namespace here, not the
// injected field.
void LoginController::PostConstruct() { ListenForAnswers(Session::AnyLogin, &LoginController::OnReply); }

void LoginController::LoginViaAccessToken(Text accessToken) {
  AskWithClientInfo(Session::LoginViaAccessToken, {{"access_token", accessToken}});
}
void LoginController::LoginViaCredentials(Text login, Text password) {
  AskWithClientInfo(Session::LoginViaCredentials, {{"login", login}, {"password", password}});
}
void LoginController::LoginViaDevice() {
  AskWithClientInfo(Session::LoginViaDevice,
                    {{"device_unique_identifier", DeviceService->UniqueIdentifier()}});
}
void LoginController::LoginViaFacebook(Text facebookAccessToken) {
  AskWithClientInfo(Session::LoginViaFacebook, {{"facebook_access_token", facebookAccessToken}});
}
void LoginController::LoginViaGoogle(Text googleIdToken) {
  AskWithClientInfo(Session::LoginViaGoogle, {{"google_id_token", googleIdToken}});
}
void LoginController::LoginViaGigya(Text uid, Text signature, Text timestamp) {
  AskWithClientInfo(Session::LoginViaGigya,
                    {{"uid", uid}, {"uid_signature", signature}, {"signature_timestamp", timestamp}});
}

void LoginController::OnReply(const ServerEvent& event) {
  if (event.IsError()) {
    // Unanswered lets listeners tell a lost request from a refusal.
    FailedLoginSignal.Dispatch(Core::Models::GetError(event), event.Unanswered);
  } else if (const auto* page = event.o.Get("require_registration").If<ApiObject>()) {
    // A plain success dispatches nothing here, since the session controller deals with it.
    RequireRegistrationSignal.Dispatch(Make<Models::SignupInfo>(*page));
  }
}

}  // namespace Account::Controllers
