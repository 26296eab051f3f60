#include "account/models/Session.h"

namespace Account::Models {

using Qel::Remote::ApiObject;

void Session::Update(ApiObject data) {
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
