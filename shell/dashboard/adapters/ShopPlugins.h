/*
 * Connects four shop features to services outside them: each adapter implements the interface that
 * its feature declares and forwards to an injected service. The features so depend on their own
 * IPlugin alone, and the adapters keep no state besides the injected services.
 */
#pragma once

#include "collection/binder/BurnCardService.h"
#include "meta/appheader/AppHeaderActions.h"
#include "shell/dashboard/adapters/Adapter.h"
#include "shell/services/AssetServices.h"
#include "shop/codes/Codes.h"
#include "shop/hub/Controllers.h"
#include "shop/iap/Payments.h"
#include "shop/packopening/PackOpening.h"

namespace Dashboard::Services {

class ShopPlugin : public Adapter<Shop::Services::IPlugin, ShopPlugin> {
  void ShowEnterCodesBonusPopup() override { CodeController->ShowEnterCodesBonusPopup(); }
  // The callback arrives by value and is moved on, so it must not be used here after this call.
  void OnBack(Callback<> func) override { HeaderActions->OnBack(std::move(func)); }
  Injected<Codes::Controllers::ICodeController> CodeController{this};
  Injected<AppHeader::Controllers::IAppHeaderActions> HeaderActions{this};
};

class CodesPlugin : public Adapter<Codes::Services::IPlugin, CodesPlugin> {
  // Returned by reference: a copy would not hear the service's dispatches.
  Signal<>& CardBurnedSignal() override { return Burning->CardBurnedSignal; }
  void BurnCard(int cardId, int burnValue) override { Burning->BurnCard(cardId, burnValue); }
  Injected<VirtualBinder::Services::BurnCardService> Burning{this};
};

class InAppPurchasePlugin : public Adapter<InAppPurchase::Services::IPlugin, InAppPurchasePlugin> {
  void PollForCoins() override { Wallet->PollUpdate(); }
  Injected<Shop::Controllers::IWalletController> Wallet{this};
};

class PackOpeningPlugin : public Adapter<PackOpening::Services::IPlugin, PackOpeningPlugin> {
  void MemoryCleanUp() override { MemoryManager->CleanUp(); }
  Injected<::Services::Memory::IMemoryManager> MemoryManager{this};
};

}  // namespace Dashboard::Services
