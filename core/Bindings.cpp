/*
 * Fills a scene's injector with the core's services and, for the dashboard, sets up what runs at
 * the start. `PerformGlobal` ties interfaces to their implementations; nothing in it asks for an
 * instance except the boot config, which is handed over ready-made. `PerformDashboard` adds the
 * match start controller and binds `BootCommand` to the start event. That command registers the
 * message schemas first and then creates the controllers, so the schemas are there when the
 * controllers begin to listen.
 */
#include "core/Bindings.h"

#include "core/ModuleBoot.h"
#include "core/controllers/BootConfigController.h"
#include "core/controllers/RealtimeControllers.h"
#include "core/controllers/VersionController.h"
#include "core/schemas/CoreSchemas.h"
#include "core/services/AdvertisingIdLoader.h"
#include "core/services/CardRepository.h"
#include "core/services/LevelLoader.h"
#include "core/services/ShareService.h"
#include "core/services/cardcategoryicon/CardCategoryLogoResolver.h"
#include "core/services/teamlogo/TeamLogoResolver.h"
#include "engine/inject/Context.h"
#include "engine/runtime/Runtime.h"

namespace Core {

namespace {

using BootCommand =
    ModuleBoot<Schemas::GameStartSchemas, Schemas::BasicSchemas, Schemas::MeSchemas, Schemas::ServerSchema,
               Schemas::GameConfigSchema, Controllers::IGameStartController, Controllers::KeepAliveController,
               Controllers::ServerMessageController, Controllers::IUserController,
               Controllers::IGameConfigController>;

// Shared by the whole process, so that later scenes find what the first one has loaded.
std::shared_ptr<Models::Boot::Config> BootConfig() {
  struct Shared {
    // The runtime passes itself to the systems it creates, hence a parameter that is not used.
    explicit Shared(Runtime&) {}
    std::shared_ptr<Models::Boot::Config> config = Make<Models::Boot::Config>();
  };
  return Runtime::Current().System<Shared>().config;
}

}  // namespace

void Bindings::PerformGlobal(Context& context) {
  Injector& injector = context.injector;
  // Bound to an existing object, unlike the singletons below: those belong to this context's
  // injector, while the config outlives the scene. `BootConfigController` writes into this same
  // object.
  injector.Bind<Models::Boot::Config>().To(BootConfig());
  injector.Bind<Controllers::IBootConfigController>().To<Controllers::BootConfigController>().AsSingleton();
  injector.Bind<Controllers::BootConfigTeller>().AsSingleton();
  injector.Bind<Controllers::Tellers::TellerWithClientInfo>().AsSingleton();
  injector.Bind<Controllers::IVersionController>().To<Controllers::VersionController>().AsSingleton();
  injector.Bind<Services::ILevelLoader>().To<Services::EngineLevelLoader>().AsSingleton();
  injector.Bind<Services::ICardRepository>().To<Services::CardRepository>().AsSingleton();
  injector.Bind<Services::TeamLogo::ITeamLogoResolver>()
      .To<Services::TeamLogo::TeamLogoResolver>()
      .AsSingleton();
  injector.Bind<Services::CardCategoryIcon::ICardCategoryLogoResolver>()
      .To<Services::CardCategoryIcon::CardCategoryLogoResolver>()
      .AsSingleton();
  injector.Bind<Services::IShareSevice>().To<Services::PlatformShareService>().AsSingleton();
  injector.Bind<Services::IAdvertisingIdLoader>().To<Services::NullAdvertisingIdLoader>().AsSingleton();
}

void Bindings::PerformDashboard(Context& context) {
  // `BootCommand` asks for this interface, so the binding has to be in place before the start
  // event.
  context.injector.Bind<Controllers::IGameStartController>()
      .To<Controllers::GameStartController>()
      .AsSingleton();
  // Bound by type, with no module name given, so `ModuleBoot` keeps its null default and writes
  // nothing to the log.
  context.commands.Bind(ContextEvent::Start).To<BootCommand>();
}

}  // namespace Core
