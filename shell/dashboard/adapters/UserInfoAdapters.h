/*
 * Joins the user info feature to the app in both directions: one adapter gives it the header's
 * back action, the other lets core code show a user without knowing the feature's presenters.
 */
#pragma once

#include "core/services/HostServices.h"
#include "meta/appheader/AppHeaderActions.h"
#include "shell/dashboard/adapters/Adapter.h"
#include "social/userinfo/IPlugin.h"
#include "social/userinfo/UserInfoPresenters.h"

namespace Dashboard::Services {

class UserInfoPlugin : public Adapter<::UserInfo::Services::IPlugin, UserInfoPlugin> {
  void OnAppHeaderBack(Callback<> action) override { AppHeaderActions->OnBack(std::move(action)); }
  Injected<AppHeader::Controllers::IAppHeaderActions> AppHeaderActions{this};
};

class UserInfoPresenter : public Adapter<Core::Services::IUserInfoPresenter, UserInfoPresenter> {
  // The popup has no hide call in this adapter; the overlay has one, so its caller decides when it
  // goes.
  void PopupShow(const ::UserInfo::UserPointer& user) override { Popup->Show(user); }
  void OverlayShow(const ::UserInfo::UserPointer& user) override { Overlay->Show(user); }
  void OverlayHide() override { Overlay->Hide(); }
  Injected<::UserInfo::Controllers::IUserInfoPopupPresenter> Popup{this};
  Injected<::UserInfo::Controllers::UserInfoOverlayPresenter> Overlay{this};
};

}  // namespace Dashboard::Services
