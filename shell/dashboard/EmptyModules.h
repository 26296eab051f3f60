#pragma once

#include "core/services/HostServices.h"
#include "core/tracking/Campaigns.h"
#include "engine/inject/Context.h"
#include "framework/logging/Logger.h"

// What stands in a row of the dashboard's table until its module is built: it offers nothing, and warns when it is
// entered. For a module that is entered by the name of its screen, the switcher warns.
namespace Dashboard::Empty {

inline void Entered(const std::string& module) {
  Qel::Logging::Logger("Dashboard").Warn("This game has no " + module + " yet.");
}

// One object under each of the interfaces.
template <class Self, class... Interfaces>
struct Module : Interfaces... {
  static void Perform([[maybe_unused]] ::Context& context) {
    [[maybe_unused]] const auto module = std::make_shared<Self>();
    (context.injector.Bind<Interfaces>().To(module), ...);
  }
};

}  // namespace Dashboard::Empty
