/*
 * Fills a scene's injection context with the services that all scenes share, and queues their
 * start commands. What has to outlive a scene, such as the settings and the babel, sits in one
 * Shared object held by the runtime, and each context is given the same pointers. Bindings with
 * To(object) hand over something that exists already, while To<Type>() leaves the making to the
 * injector. NameTypes stands apart from this, as it needs no context and only serves the
 * registration of types.
 */
#include "shell/GlobalBindings.h"

#include "account/Bindings.h"
#include "account/gigya/Bindings.h"
#include "account/webviews/Bindings.h"
#include "assets/Bindings.h"
#include "cards/sound/SoundManager.h"
#include "core/Bindings.h"
#include "core/config/AppConfig.h"
#include "core/hooks/HookMoment.h"
#include "core/services/EmblemAtlasLoader.h"
#include "core/tracking/TrackingController.h"
#include "engine/device/Desktop.h"
#include "engine/device/Files.h"
#include "engine/device/Machine.h"
#include "engine/inject/Context.h"
#include "engine/runtime/CoroutineStarter.h"
#include "framework/async/Timing.h"
#include "framework/hardware/ApplicationLifecycle.h"
#include "framework/hardware/DynamicLinkService.h"
#include "framework/hardware/EngineDeviceService.h"
#include "framework/hooks/Hook.h"
#include "framework/i18n/Mapping.h"
#include "framework/i18n/backends/ChainBackend.h"
#include "framework/i18n/backends/MissingBackend.h"
#include "framework/i18n/backends/StaticBackend.h"
#include "framework/notifications/Notifier.h"
#include "framework/remote/HttpActionApi.h"
#include "framework/remote/SmartfoxRealtimeApi.h"
#include "framework/sections/Switcher.h"
#include "framework/selectionpopup/EngineSelectionPopup.h"
#include "framework/spare/StandaloneTooltip.h"
#include "framework/suspending/Suspender.h"
#include "meta/analytics/Bindings.h"
#include "shell/commands/BootCommand.h"
#include "shell/mainmenu/controllers/Worlds.h"
#include "shell/services/AccountPlugin.h"
#include "shell/services/AssetServices.h"
#include "shell/services/PlayerServices.h"
#include "shell/services/i18n/Locales.h"
#include "shell/services/network/PinnedRequests.h"
#include "shell/services/remote/Endpoint.h"
#include "shell/services/tooltip/MobileTooltipPresenter.h"

namespace {

struct Shared {
  // Used until the server has told which languages it offers: the language of the player's system.
  explicit Shared(Runtime& runtime) {
    // A locale in the settings wins over the language of the machine. Both members can be used
    // here although they are declared further down, because C++ runs member initialisers before
    // the constructor's body.
    const std::string own = settings->has_locale()
                                ? settings->locale()
                                : Qel::I18n::Mapping::FromEngine(runtime.System<Machine>().language).QelValue;
    // Without a file for that language the babel keeps the locale it was built with. For a value
    // of "xx" the file looked for is Locales/xx.json below the resources.
    if (Files::Exists(runtime.options.resources / "Locales" / (own + ".json"))) babel->SetLocaleFromQel(own);
  }
  const std::shared_ptr<Qel::I18n::Babel> babel =
      std::make_shared<Qel::I18n::Babel>(std::make_shared<Qel::I18n::Backends::ChainBackend>(
          List<std::shared_ptr<Qel::I18n::Backends::IBackend>>{
              std::make_shared<Qel::I18n::Backends::StaticBackend>(),
              std::make_shared<Qel::I18n::Backends::MissingBackend>()}));
  const std::shared_ptr<Core::Models::AppSettings> settings = std::make_shared<Core::Models::AppSettings>();
};

// The injector creates the cleaner here, and it listens from then on.
class BootCommand : public Command {
  void Execute() override {
    // The Desktop system belongs to the runtime and not to this context. Tying the listener to
    // `lifetime` keeps it from calling into a command that is gone, since the lambda holds `this`.
    Runtime::Current().System<Desktop>().OpeningFailed.AddListener(
        lifetime, [this](const std::string& address) { Notifier->ShowError("no_program", address); });
  }
  Injected<Qel::Notifications::INotifier> Notifier{this};
  Injected<Services::Sections::SectionMemoryCleaner> SectionMemoryCleaner{this};
};

}  // namespace

// Static, so that code without an injector reaches the same object that Perform binds. Babel and
// settings live in one Shared, so the first request for either builds both and picks the language.
std::shared_ptr<Qel::I18n::Babel> GlobalBindings::Babel() {
  return Runtime::Current().System<Shared>().babel;
}
std::shared_ptr<Core::Models::AppSettings> GlobalBindings::AppSettings() {
  return Runtime::Current().System<Shared>().settings;
}

// The order is behaviour: the start commands run, and the singletons come into being, as they stand here.
void GlobalBindings::Perform(Context& context) {
  using namespace Qel;
  Injector& injector = context.injector;
  injector.Bind<Core::Models::AppSettings>().To(AppSettings());
  // This service and the next come from Instance(), so contexts share them instead of each making
  // its own.
  injector.Bind<Hardware::IApplicationLifecycle>().To(Hardware::ApplicationLifecycle::Instance());
  injector.Bind<Hardware::IDynamicLinkService>().To(Hardware::CloudDynamicLinkService::Instance());
  injector.Bind<Core::Services::ICampaignLoader>().To<Services::TrackingCampaignLoader>().AsSingleton();
  injector.Bind<Stage0::Services::IStage0Loader>().To<Stage0::Services::NullStage0Loader>().AsSingleton();
  injector.Bind<Utils::Browser::IBrowserCompatibility>()
      .To<Utils::Browser::NullBrowserChecker>()
      .AsSingleton();
  // Has to stay ahead of the modules' start commands below. It gives the action API the user agent
  // and the session id, which requests of later commands are to carry.
  context.commands.Bind(ContextEvent::Start).To<Stage0::Commands::BootCommand>();
  injector.Bind<Remote::IRealtimeApi>().To<Remote::SmartfoxRealtimeApi>().AsSingleton();
  // One object under two types. The transformers that the boot command adds through IActionApi
  // therefore also apply for code that asks for HttpActionApi; two separate bindings by type would
  // break that.
  const auto actions = std::make_shared<Remote::HttpActionApi>();
  injector.Bind<Remote::IActionApi>().To(actions);
  injector.Bind<Remote::HttpActionApi>().To(actions);
  injector.Bind<Suspending::ISuspender>().To<Suspending::Suspender>().AsSingleton();
  injector.Bind<Sections::ISwitcher>().To<Sections::Switcher>().AsSingleton();
  injector.Bind<MainMenu::Controllers::IWorldController>()
      .To<MainMenu::Controllers::WorldController>()
      .AsSingleton();
  injector.Bind<Tracking::Services::IWorldService>().To<::Services::WorldService>().AsSingleton();
  WebViews::Bindings::Perform(context);
  Account::Bindings::Perform(context);
  // The interface belongs to the account module and the class to the shell, so this is where that
  // module's calls are led back into the shell.
  injector.Bind<Account::Services::IPlugin>().To<::Services::AccountPlugin>().AsSingleton();
  Tracking::Bindings::Perform(context);
  Tracking::Trackers::Analytics::Bindings::Perform(context);
  Assets::Bindings::Perform(context);
  injector.Bind<Assets::Services::ICurrentSession>().To<::Services::AccountCurrentSession>().AsSingleton();
  Gigya::Bindings::Perform(context);
  // Made before the client because the client's request factory takes it. The handler that others
  // inject is the very one that this factory uses.
  const auto pinned = std::make_shared<Remote::PinnedCertificatesHandler>(AppConfig::PinnedPublicKeys());
  injector.Bind<Remote::PinnedCertificatesHandler>().To(pinned);
  injector.Bind<Network::Http::IClient>().To(std::make_shared<Network::Http::Client>(
      std::make_shared<::Services::Network::PinnedEngineRequestPerformerFactory>(pinned)));
  injector.Bind<Remote::IEndpoint>().To<::Services::Remote::Endpoint>().AsSingleton();
  injector.Bind<I18n::IBabel>().To(Babel());
  injector.Bind<::Services::I18n::ILocaleInitializer>()
      .To<::Services::I18n::LocaleInitializer>()
      .AsSingleton();
  injector.Bind<::Services::I18n::ILocaleChanger>().To<::Services::I18n::MobileLocaleChanger>().AsSingleton();
  injector.Bind<Hardware::IDeviceService>().To<Hardware::EngineDeviceService>().AsSingleton();
  // Not marked as a singleton, unlike most of its neighbours, so two users must not count on
  // sharing one popup.
  injector.Bind<SelectionPopup::ISelectionPopup>().To<SelectionPopup::EngineSelectionPopup>();
  injector.Bind<Notifications::IPopupQueue>().To<Notifications::PopupQueue>().AsSingleton();
  injector.Bind<Notifications::INotifier>().To<Notifications::Notifier>().AsSingleton();
  injector.Bind<Async::ICoroutineStarter>().To(Async::CoroutineStarter::Instance());
  injector.Bind<Async::ITiming>().To<Async::Timing>().AsSingleton();
  injector.Bind<UI::Tooltip::ITooltipFactory>().To<UI::Tooltip::EngineTooltipFactory>().AsSingleton();
  injector.Bind<UI::Tooltip::ITooltipPresenter>()
      .To<::Services::Tooltip::MobileTooltipPresenter>()
      .AsSingleton();
  // Three separate hooks of the same type, told apart by the moment they are bound under, so an
  // injection has to name its moment too. Each is made here, which lets those who add to a hook
  // and those who run it meet at one object.
  for (const auto moment : {Core::Hooks::HookMoment::PostLogin, Core::Hooks::HookMoment::PreLogout,
                            Core::Hooks::HookMoment::PreCheckRememberMe}) {
    injector.Bind<Hooks::IHook>(moment).To(std::make_shared<Hooks::Hook>());
  }
  injector.Bind<Core::Services::Tools::ICardsConfigLoader>()
      .To<::Services::AssetsCardConfigLoader>()
      .AsSingleton();
  injector.Bind<::Services::Memory::IMemoryManager>()
      .To<::Services::Memory::EngineMemoryManager>()
      .AsSingleton();
  // Bound as itself, with no interface in front. Within this file only the field in BootCommand
  // asks for it, so its creation at start hangs on that field.
  injector.Bind<::Services::Sections::SectionMemoryCleaner>().AsSingleton();
  Core::Bindings::PerformGlobal(context);
  injector.Bind<Core::Services::ISpriteLoader>().To<::Services::AssetSpriteLoader>().AsSingleton();
  injector.Bind<Core::Services::ITextureLoader>().To<::Services::AssetTextureLoader>().AsSingleton();
  injector.Bind<Core::Services::EmblemAtlasLoader>().AsSingleton();
  // The two sound settings are read now, while the context is being bound, and not when the first
  // sound is played.
  const auto settings = AppSettings();
  injector.Bind<Utils::Sound::ISoundManager>().To(
      Utils::Sound::ISoundManager::For(settings->soundAmbient(), settings->soundEffect()));
  // The unqualified name means the class at the top of this file, not the command of the same name
  // in Stage0::Commands. It is bound last, so it runs after the start commands bound above.
  context.commands.Bind(ContextEvent::Start).To<BootCommand>();
}

void GlobalBindings::NameTypes() {
  WebViews::Bindings::NameTypes();
  Account::Bindings::NameTypes();
  Gigya::Bindings::NameTypes();
}
