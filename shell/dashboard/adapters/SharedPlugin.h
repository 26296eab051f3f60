/*
 * Lends the shared card code the burn service's own signal by reference, so listeners added
 * through the plugin hear what the service dispatches.
 */
#pragma once

#include "cards/shared/services/Overlays.h"
#include "collection/binder/BurnCardService.h"
#include "shell/dashboard/adapters/Adapter.h"

namespace Dashboard::Services {

class SharedPlugin : public Adapter<::Shared::Services::IPlugin, SharedPlugin> {
  Signal<>& CardBurnedSignal() override { return BurnService->CardBurnedSignal; }
  Injected<::VirtualBinder::Services::BurnCardService> BurnService{this};
};

}  // namespace Dashboard::Services
