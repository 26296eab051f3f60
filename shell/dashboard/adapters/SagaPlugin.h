/*
 * Lets the saga code open the popup for entering codes by forwarding its plugin call to the shop's
 * code controller.
 */
#pragma once

#include "shell/dashboard/adapters/Adapter.h"
#include "shop/codes/Codes.h"
#include "tournament/saga/IEntry.h"

namespace Dashboard::Services {

class SagaPlugin : public Adapter<Saga::Services::IPlugin, SagaPlugin> {
  void ShowEnterCodesPopup() override { CodeController->ShowEnterCodesBonusPopup(); }
  Injected<Codes::Controllers::ICodeController> CodeController{this};
};

}  // namespace Dashboard::Services
