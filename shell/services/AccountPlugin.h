/*
 * Passes the account module's request to open the signup page on to the web views, so that neither
 * module needs to know the other.
 */
#pragma once

#include "account/services/IPlugin.h"
#include "account/webviews/IEntry.h"
#include "engine/inject/Injected.h"

namespace Services {

class AccountPlugin : public Service, public Account::Services::IPlugin {
 public:
  void EnterSignup(const std::string& url) override { WebViewsEntry->EnterSignup(url); }

 private:
  Injected<WebViews::IEntry> WebViewsEntry{this};
};

}  // namespace Services
