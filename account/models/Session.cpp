/*
 * Checks a server's reply and spreads it over the parts of the session. Update hands each nested
 * object to its own model, then keeps the whole reply in the base model, from which the access
 * token is read. It doesn't call CanRead itself, and a part that isn't an object is passed over.
 */
#include "account/models/Session.h"

#include "base/Json.h"
#include "base/Log.h"
#include "framework/models/Shape.h"

namespace Account::Models {

bool Session::CanRead(const ApiObject& reply) {
  // Parsed once and then shared. The values are samples that show only the type, "" for text and 0
  // for a number.
  static const Value shape = Json::Parse(R"({
    "access_token": "",
    "user": {"uid": "", "token": "", "region": "", "session_portal": "", "country": ""},
    "profile": {"id": 0, "username": "", "email": "", "first_name": "", "last_name": ""},
    "notification": {"title": "", "info": ""},
    "web_views": {"*": ""},
    "require_registration": {"url": ""},
    "require_merge": {"merge_token": ""}})");
  const std::string wrong = Qel::Models::Misfit(reply, shape);
  if (!wrong.empty()) Log::Warning("The server's session has a value of the wrong kind: " + wrong);
  return wrong.empty();
}

void Session::Update(ApiObject data) {
  // These pointers look into data, so they must be used before it is moved into the base model at
  // the end.
  const auto* user = data.Get("user").If<ApiObject>();
  const auto* pages = data.Get("web_views").If<ApiObject>();
  const auto* profile = data.Get("profile").If<ApiObject>();
  const auto* notice = data.Get("notification").If<ApiObject>();
  if (user) SmartfoxUser.Update(*user);
  if (pages) {
    WebViews.Clear();
    WebViews.Update(*pages);
  }
  if (profile) UserProfile.Update(*profile);
  Notification.Clear(false);  // it was the last player's
  if (notice) Notification.Update(*notice);
  Model::Update(std::move(data));
}

void Session::Clear() {
  SmartfoxUser.Clear(true);
  UserProfile.Clear(true);
  Notification.Clear(true);
  WebViews.Clear();
  Model::Clear();
}

}  // namespace Account::Models
