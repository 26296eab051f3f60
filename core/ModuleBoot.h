#pragma once

#include <concepts>
#include <memory>

#include "engine/inject/Command.h"
#include "engine/inject/Injector.h"
#include "framework/logging/Logger.h"
#include "framework/remote/IRealtimeApi.h"

namespace Core {

// What most modules do at the start of their scene: they register the schemas of their messages, and have the
// injector create the services that listen from then on, in the order of the arguments. Some say so in the log first.
template <class... SchemasAndServices>
class ModuleBoot : public Command {
 public:
  explicit ModuleBoot(const char* logsAs = nullptr) : module(logsAs) {}
  void Execute() override {
    if (module) Qel::Logging::Logger(module).Log("Booting", module);
    (Boot<SchemasAndServices>(), ...);
  }

 private:
  template <class Part>
  void Boot() {
    if constexpr (std::derived_from<Part, Qel::Remote::Smartfox::Schema::Base::SchemaProviderAdapter>)
      injector->Get<Qel::Remote::IRealtimeApi>()->SchemaFascade.AddSchemaProvider(std::make_shared<Part>());
    else
      injector->Get<Part>();
  }
  const char* const module;
  Injected<Injector> injector{this};
};

}  // namespace Core
