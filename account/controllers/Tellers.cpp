/*
 * Turns a wish to sign in, link, merge or sign out into a named action with text fields and hands
 * it to Api. Ask adds the client's own data to those fields; Disconnect is the one request that
 * passes it by. No state is kept between calls, and nothing here waits for the reply.
 */
#include "account/controllers/Tellers.h"

#include "account/Message.h"

namespace Account::Controllers {

using namespace Message::Mobile;
using Text = const std::string&;

// Later writes win: a key in data replaces the same key of ClientInfo(), and device_model replaces
// both. LoginViaDevice, for example, sends ClientInfo(), device_unique_identifier and
// device_model.
void AccountTeller::Ask(const char* action, const Qel::Remote::ApiObject& data) const {
  Qel::Remote::ApiObject complete = ClientInfo();
  for (const auto& [key, value] : data) complete[key] = value;
  complete["device_model"] = DeviceService->DeviceModel();
  Api->Send(action, complete);
}

void SessionTeller::LoginViaAccessToken(Text accessToken) {
  Ask(Session::LoginViaAccessToken, {{"access_token", accessToken}});
}
void SessionTeller::LoginViaCredentials(Text login, Text password) {
  Ask(Session::LoginViaCredentials, {{"login", login}, {"password", password}});
}
void SessionTeller::LoginViaDevice() {
  Ask(Session::LoginViaDevice, {{"device_unique_identifier", DeviceService->UniqueIdentifier()}});
}
void SessionTeller::LoginViaFacebook(Text facebookAccessToken) {
  Ask(Session::LoginViaFacebook, {{"facebook_access_token", facebookAccessToken}});
}
void SessionTeller::LoginViaGoogle(Text googleIdToken) {
  Ask(Session::LoginViaGoogle, {{"google_id_token", googleIdToken}});
}
void SessionTeller::LoginViaGigya(Text uid, Text signature, Text timestamp) {
  Ask(Session::LoginViaGigya,
      {{"uid", uid}, {"uid_signature", signature}, {"signature_timestamp", timestamp}});
}
// Goes straight to Api, so these two fields travel alone, without client info or device_model.
void SessionTeller::Disconnect(Text accessToken) {
  Api->Send(Session::Disconnect,
            {{"device_unique_identifier", DeviceService->UniqueIdentifier()}, {"access_token", accessToken}});
}

// The guest's token is the only field given here, while the other link methods add the proof of an
// existing account.
void ConnectTeller::WithSignup(Text accessToken) {
  Ask(Connect::WithSignup, {{"access_token", accessToken}});
}
void ConnectTeller::WithCredentials(Text login, Text password, Text accessToken) {
  Ask(Connect::WithCredentials, {{"login", login}, {"password", password}, {"access_token", accessToken}});
}
void ConnectTeller::WithFacebook(Text facebookAccessToken, Text accessToken) {
  Ask(Connect::WithFacebook, {{"facebook_access_token", facebookAccessToken}, {"access_token", accessToken}});
}
void ConnectTeller::WithGoogle(Text googleIdToken, Text accessToken) {
  Ask(Connect::WithGoogle, {{"google_id_token", googleIdToken}, {"access_token", accessToken}});
}
void ConnectTeller::WithGigya(Text uid, Text signature, Text timestamp, Text accessToken) {
  Ask(Connect::WithGigya, {{"uid", uid},
                           {"uid_signature", signature},
                           {"signature_timestamp", timestamp},
                           {"access_token", accessToken}});
}
// Sent under a Merge action, not a Connect one. SessionController listens for both groups and
// treats their answers alike.
void ConnectTeller::MergeWithToken(Text mergeToken, Text accessToken) {
  Ask(Merge::WithToken, {{"merge_token", mergeToken}, {"access_token", accessToken}});
}

}  // namespace Account::Controllers
