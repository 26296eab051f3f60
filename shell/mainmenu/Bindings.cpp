/*
 * Assembles the main menu: it maps the home section, binds the services and pairs every view with
 * its mediator. On start, one command boots the module and a second connects menu events to
 * tracking. Everything that reports or follows a menu choice meets in HomeSignals, which the
 * plugin adapters inject as well.
 */
#include "shell/mainmenu/Bindings.h"

#include "core/ModuleBoot.h"
#include "core/schemas/SchemaObjects.h"
#include "core/tracking/Signals.h"
#include "engine/inject/Context.h"
#include "shell/mainmenu/Home.h"
#include "shell/mainmenu/controllers/WorldsBoxesObserver.h"

namespace MainMenu {

namespace {

struct WorldsSchemas : Qel::Remote::Smartfox::Schema::Base::SchemaProviderAdapter {
  WorldsSchemas() {
    using namespace Core::Schemas::SchemaObjects;
    // The request and the response have the same shape: a single string called "world".
    DescriptionFor("Worlds.Enter").Request({{"world", String}}).Response({{"world", String}});
  }
};

using BootCommand =
    Core::ModuleBoot<WorldsSchemas, Controllers::IWorldController, Controllers::IStartupController,
                     Controllers::StartupMessageController, Controllers::WorldsBoxesObserver>;

// Forwards signals to signals: a world change or an opened missions menu is passed on to tracking
// without code in between. The listeners are tied to the command's lifetime.
class TrackingCommand : public Command {
  void Execute() override {
    Worlds->States().StateChangeSignal().AddListener(lifetime, EventSignals->WorldChange);
    Signals->ShowMissionsMenu.AddListener(lifetime, EventSignals->DailyTasks);
  }
  Injected<Controllers::IWorldController> Worlds{this};
  Injected<Views::HomeSignals> Signals{this};
  Injected<Tracking::Signals::EventSignals> EventSignals{this};
};

}  // namespace

void Bindings::Perform(Context& context) {
  using namespace Views;
  Injector& injector = context.injector;
  // HomeMediator uses the name "World.Home" to replace its own entry in the switcher, so the two
  // must agree.
  injector.Get<Qel::Sections::ISwitcher>()
      ->Map<HomeView>("World.Home", "MainMenu/Sections/Section - MainMenu2021")
      .AsRoot();
  // Has to be one shared object. With an instance for each injection, a button would dispatch on a
  // signal that HomeMediator never listens to.
  injector.Bind<HomeSignals>().AsSingleton();
  injector.Bind<Controllers::IStartupController>().To<Controllers::StartupController>().AsSingleton();
  injector.Bind<Controllers::StartupMessageController>().AsSingleton();
  injector.Bind<Controllers::WorldsBoxesObserver>().AsSingleton();

  auto& views = context.mediation;
  views.Bind<Views::Onboarding::OnboardingView>().To<Views::Onboarding::OnboardingMediator>();
  views.Bind<HomeView>().To<HomeMediator>();
  // Areas without logic of their own share the AreaMediator template, instantiated for each view;
  // the others have a mediator written for them.
  views.Bind<LogoView>().To<AreaMediator<LogoView>>();
  views.Bind<Dashboard::FullscreenBox::FullscreenBoxView>()
      .To<Dashboard::FullscreenBox::FullscreenBoxMediator>();
  views.Bind<BottomBarView>().To<AreaMediator<BottomBarView>>();
  views.Bind<MoreMenuView>().To<MoreMenuMediator>();
  views.Bind<MissionsMenuView>().To<MissionsMenuMediator>();
  views.Bind<MissionsCornerView>().To<MissionsCornerMediator>();
  views.Bind<ClassicCenterView>().To<AreaMediator<ClassicCenterView>>();
  views.Bind<PrefillCodeView>().To<PrefillCodeMediator>();
  views.Bind<SelectClassicModeView>().To<SelectClassicModeMediator>();
  views.Bind<SelectH2HModeView>().To<SelectH2HModeMediator>();
  views.Bind<H2HMatchMenuView>().To<H2HMatchMenuMediator>();
  views.Bind<ClassicMatchMenuView>().To<ClassicMatchMenuMediator>();
  views.Bind<ClassicCupsMenuView>().To<ClassicCupsMenuMediator>();
  views.Bind<LobbyButtonView>().To<LobbyButtonMediator>();
  // The boot command is bound ahead of tracking.
  context.commands.Bind(ContextEvent::Start).To<BootCommand>().To<TrackingCommand>();
}

void Bindings::NameTypes() {
  using namespace Views;
  // A new mapping has to be added here as well as bound above. BarButtonMapping is listed although
  // no view is bound for it in Perform.
  Class::Names<HomeMapping, Dashboard::FullscreenBox::FullscreenBoxMapping, BarButtonMapping,
               BottomBarMapping, MoreMenuMapping, MissionsMenuMapping, MissionsCornerMapping, LogoMapping,
               ClassicCenterMapping, PrefillCodeMapping, SelectClassicModeMapping, SelectH2HModeMapping,
               H2HMatchMenuMapping, ClassicMatchMenuMapping, ClassicCupsMenuMapping, LobbyButtonMapping>();
}

}  // namespace MainMenu
