/*
 * Lets the divisions module open its rules without knowing the web views: OpenRules leads to the
 * general help page.
 */
#pragma once

#include "account/webviews/IEntry.h"
#include "shell/dashboard/adapters/Adapter.h"
#include "social/divisions/IRulesService.h"

namespace Dashboard::Services {

class DivisionsRulesService : public Adapter<::Divisions::Services::IRulesService, DivisionsRulesService> {
  void OpenRules() override { WebViewsEntry->EnterHelp(); }
  Injected<WebViews::IEntry> WebViewsEntry{this};
};

}  // namespace Dashboard::Services
