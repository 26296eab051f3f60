#pragma once

#include "framework/sections/ISwitcher.h"
#include "shell/dashboard/adapters/Adapter.h"
#include "shell/mainmenu/HomeSignals.h"
#include "shop/swapmarket/IPlugin.h"

namespace Dashboard::Services {

class SwapMarketPlugin : public Adapter<SwapMarket::Services::IPlugin, SwapMarketPlugin> {
  void ToSwapRequests() override { HomeSignals->ToSwap.Dispatch(); }
  void ToShopAndScrollToCard(int) override { Switcher->To("ShopHub"); }
  Injected<MainMenu::Views::HomeSignals> HomeSignals{this};
  Injected<Qel::Sections::ISwitcher> Switcher{this};
};

}  // namespace Dashboard::Services
