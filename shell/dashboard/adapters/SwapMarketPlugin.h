/*
 * Carries the swap market's requests to other screens. One goes through a home signal, which
 * HomeMediator turns into a section change, the other straight to the switcher with a payload.
 */
#pragma once

#include "framework/sections/ISwitcher.h"
#include "shell/dashboard/adapters/Adapter.h"
#include "shell/mainmenu/HomeSignals.h"
#include "shop/hub/HubPayload.h"
#include "shop/swapmarket/IPlugin.h"

namespace Dashboard::Services {

class SwapMarketPlugin : public Adapter<SwapMarket::Services::IPlugin, SwapMarketPlugin> {
  void ToSwapRequests() override { HomeSignals->ToSwap.Dispatch(); }
  void ToShopAndScrollToCard(int cardId) override {
    // The payload carries the card id to the hub.
    Switcher->To("ShopHub", Value::Of(Shop::Views::Hub::HubPayload::ScrollToCard(cardId)));
  }
  Injected<MainMenu::Views::HomeSignals> HomeSignals{this};
  Injected<Qel::Sections::ISwitcher> Switcher{this};
};

}  // namespace Dashboard::Services
