/*
 * Sends the requests that link or merge a guest, each with the session's access token, and turns
 * the replies into signals. Replies to both kinds of request end in OnReply, so a merge finishes
 * just as a direct link does.
 */
#include "account/controllers/ConnectController.h"

namespace Account::Controllers {

using namespace Message::Mobile;
using Text = const std::string&;

void ConnectController::PostConstruct() {
  ListenForAnswers(Connect::Any, &ConnectController::OnReply);
  ListenForAnswers(Merge::Any, &ConnectController::OnReply);
}

// Takes the request by value to add the token that tells the server which guest is meant. For
// ConnectWithSignup it is the only key set here.
void ConnectController::AskAsGuest(const char* action, ApiObject request) {
  request["access_token"] = Session->access_token();
  AskWithClientInfo(action, request);
}

void ConnectController::ConnectWithSignup() { AskAsGuest(Connect::WithSignup, {}); }
void ConnectController::ConnectWithCredentials(Text login, Text password) {
  AskAsGuest(Connect::WithCredentials, {{"login", login}, {"password", password}});
}
void ConnectController::ConnectWithFacebook(Text facebookAccessToken) {
  AskAsGuest(Connect::WithFacebook, {{"facebook_access_token", facebookAccessToken}});
}
void ConnectController::ConnectWithGoogle(Text googleIdToken) {
  AskAsGuest(Connect::WithGoogle, {{"google_id_token", googleIdToken}});
}
void ConnectController::ConnectWithGigya(Text uid, Text signature, Text timestamp) {
  AskAsGuest(Connect::WithGigya,
             {{"uid", uid}, {"uid_signature", signature}, {"signature_timestamp", timestamp}});
}
void ConnectController::MergeWithToken(Text mergeToken) {
  AskAsGuest(Merge::WithToken, {{"merge_token", mergeToken}});
}

void ConnectController::OnReply(const ServerEvent& event) {
  // The order decides: a reply that requires registration or a merge isn't an error, but must not
  // reach the success branch either.
  if (event.IsError()) return FailureSignal.Dispatch(Core::Models::GetError(event));
  if (const auto* page = event.o.Get("require_registration").If<ApiObject>())
    return RequireRegistrationSignal.Dispatch(Make<Models::SignupInfo>(*page));
  if (const auto* merge = event.o.Get("require_merge").If<ApiObject>())
    return RequireMergeSignal.Dispatch(Make<Models::MergeInfo>(*merge));
  SuccessSignal.Dispatch();
  // The level loads only when the hook's actions are through; LoginNotificationController may hold
  // them up until its notice is done.
  PostLogin->Run(lifetime, [this] { LevelLoader->LoadDownload(); });
}

}  // namespace Account::Controllers
