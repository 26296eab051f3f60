#pragma once

#include "cards/shared/services/Overlays.h"
#include "shell/dashboard/adapters/Adapter.h"

namespace Dashboard::Services {

// Nothing burns cards without the binder.
class SharedPlugin : public Adapter<::Shared::Services::IPlugin, SharedPlugin> {
  Signal<>& CardBurnedSignal() override { return burned; }
  Signal<> burned;
};

}  // namespace Dashboard::Services
