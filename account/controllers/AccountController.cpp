/*
 * Completes outgoing sign-in requests with client and device data, and judges replies before the
 * derived controllers' handlers see them.
 */
#include "account/controllers/AccountController.h"

#include "framework/network/http/StatusCodes.h"

namespace Account::Controllers {

namespace {

constexpr int UnreadableAnswer = 502;

// Whether the key will have a value once the session has taken over the reply.
bool WillHave(const ApiObject* reply, const char* name, const Qel::Models::Model& session) {
  // A key in the reply wins even when it is blank: "" in the reply gives false although the
  // session holds "abc". Without a user object, reply is null and the session decides.
  const Value& value = reply && reply->ContainsKey(name) ? reply->Get(name) : session[name];
  return !value.TextOr("").empty();
}

}  // namespace

void AccountController::AskWithClientInfo(const char* action, const ApiObject& request) {
  ApiObject complete = Client->ClientInfo(request);
  complete["device_model"] = DeviceService->DeviceModel();
  Ask(action, complete);
}

ServerEvent AccountController::Read(const ServerEvent& answer) const {
  if (answer.IsError()) return answer;
  const auto* user = answer.o.Get("user").If<ApiObject>();
  // A reply that asks for registration needn't bring the player's keys, but must still pass
  // CanRead.
  const bool isWhole =
      answer.o.Has("require_registration") ||
      (WillHave(&answer.o, "access_token", *Session) && WillHave(user, "uid", Session->SmartfoxUser) &&
       WillHave(user, "token", Session->SmartfoxUser));
  if (isWhole && Models::Session::CanRead(answer.o)) return answer;
  return {answer.message, {{"error", Qel::Network::Http::StatusCodes::MessageFromCode(UnreadableAnswer)}}};
}

}  // namespace Account::Controllers
