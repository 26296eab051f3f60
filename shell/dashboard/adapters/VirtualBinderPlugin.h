/*
 * Serves the card binder with memory clean-up and with the jump from a card to a new swap request.
 */
#pragma once

#include "collection/binder/IPlugin.h"
#include "framework/sections/ISwitcher.h"
#include "shell/dashboard/adapters/Adapter.h"
#include "shell/services/AssetServices.h"
#include "shop/swapmarket/EditOrCreatePayload.h"

namespace Dashboard::Services {

class VirtualBinderPlugin : public Adapter<::VirtualBinder::Services::IPlugin, VirtualBinderPlugin> {
  void MemoryCleanUp() override { MemoryManager->CleanUp(); }
  void CreateSwapRequest(int cardId) override {
    using SwapMarket::Views::EditOrCreate::EditOrCreatePayload;
    // The section is found by its string name, so a renamed section still compiles here. Fields of
    // the payload other than PrefilledOffer keep their defaults.
    Switcher->To("SwapMarket.EditOrCreate", Value::Of(EditOrCreatePayload{.PrefilledOffer = cardId}));
  }
  Injected<::Services::Memory::IMemoryManager> MemoryManager{this};
  Injected<Qel::Sections::ISwitcher> Switcher{this};
};

}  // namespace Dashboard::Services
