/*
 * Supplies the action groups for the three binders and the check that their replies pass through.
 * Activate subscribes a listener to each action of a group, and Read then hands on either the
 * reply itself or an error in its place.
 */
#include "account/controllers/ApiBinders.h"

#include <array>

#include "account/Message.h"
#include "framework/network/http/StatusCodes.h"

namespace Account::Controllers {

using namespace Message::Mobile;
using Qel::Remote::ApiObject;
using Qel::Remote::ServerEvent;

namespace {

// The base class keeps only a span, so these arrays must outlive the binders; at namespace scope
// they do.
constexpr std::array Logins{Session::LoginViaAccessToken, Session::LoginViaCredentials,
                            Session::LoginViaDevice,      Session::LoginViaFacebook,
                            Session::LoginViaGoogle,      Session::LoginViaGigya};
constexpr std::array Connects{Connect::WithSignup, Connect::WithCredentials, Connect::WithFacebook,
                              Connect::WithGoogle, Connect::WithGigya};
constexpr std::array Merges{Merge::WithToken};

constexpr int UnreadableAnswer = 502;

// Whether this will be there once the session has taken the reply.
bool WillHave(const ApiObject* reply, const char* name, const Qel::Models::Model& session) {
  const Value& value = reply && reply->ContainsKey(name) ? reply->Get(name) : session[name];
  // Only a non-empty string counts, so a number under the key gives false.
  const auto* text = value.If<std::string>();
  return text && !text->empty();
}

}  // namespace

AnyLoginApiBinder::AnyLoginApiBinder() : ApiBinder(Logins) {}
AnyConnectApiBinder::AnyConnectApiBinder() : ApiBinder(Connects) {}
MergeApiBinder::MergeApiBinder() : ApiBinder(Merges) {}

ServerEvent ApiBinder::Read(const ServerEvent& event) const {
  if (event.IsError()) return event;
  const auto* user = event.o.Get("user").If<ApiObject>();
  // Reply and session are taken together: a user with only a token passes if the session already
  // holds a uid and the access token is known.
  const bool isWhole =
      event.o.Has("require_registration") ||
      (WillHave(&event.o, "access_token", *Session) && WillHave(user, "uid", Session->SmartfoxUser) &&
       WillHave(user, "token", Session->SmartfoxUser));
  if (isWhole && Models::Session::CanRead(event.o)) return event;
  return {event.message, {{"error", Qel::Network::Http::StatusCodes::MessageFromCode(UnreadableAnswer)}}};
}

}  // namespace Account::Controllers
