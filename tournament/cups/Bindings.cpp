#include "tournament/cups/Bindings.h"

#include "framework/notifications/Notifier.h"
#include "tournament/cups/CupTracking.h"
#include "tournament/cups/Schemas.h"
#include "tournament/cups/TournamentSignals.h"
#include "tournament/cups/controllers/ComingCups.h"
#include "tournament/cups/controllers/CupsLobbyController.h"
#include "tournament/cups/views/Cup.h"
#include "tournament/cups/views/CupsLobby.h"
#include "tournament/cups/views/CupsReminder.h"
#include "tournament/cups/views/Shared.h"
#include "tournament/cups/views/TournamentInfoBox.h"

namespace Tournament {

using namespace Tournament::Controllers;

namespace {

class AppEntry : public Service, public IEntry {
 public:
  void EnterTournament(const std::shared_ptr<Core::Models::Config::CupsLobbyConfig>& lobby) override {
    if (lobby->can_play()) return Switcher->To("CupsLobby", lobby);
    if (GameConfigController->Config().beginners_mode()->enabled()) return Switcher->To("StartConnect");
    if (!lobby->cant_play_reason().empty()) Notifier->ShowError(lobby->cant_play_reason());
  }

 private:
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
  Injected<Qel::Sections::ISwitcher> Switcher{this};
};

// Leads a player who signs in while he takes part in a cup back to its screen.
class ContinueCupController : public Core::Controllers::Base::ApiController {
  void PostConstruct() override { Listen(Message::Cup::Continue, &ContinueCupController::OnContinue); }
  void OnContinue(const Qel::Remote::ServerEvent& event) {
    const auto cup = Models::Cup::In(event.o);
    if (cup->IsAvailableOnMobile()) return Switcher->RootAndTo("Cup", cup->uid());
    Notifier->ShowNotification(Babel->Get("cup.cup_type_not_available"));
  }

  Injected<Qel::Notifications::INotifier> Notifier{this};
  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Qel::Sections::ISwitcher> Switcher{this};
};

class BootCommand : public Command {
  void Execute() override {
    Qel::Logging::Logger("Tournament").Log("Booting Tournament");
    auto& schemas = RealtimeApi->SchemaFascade;
    schemas.AddSchemaProvider(std::make_shared<Schemas::CupSchemas>());
    schemas.AddSchemaProvider(std::make_shared<Schemas::CupsSchemas>());
    schemas.AddSchemaProvider(std::make_shared<Schemas::CupsLobbySchemas>());
  }
  Injected<Qel::Remote::IRealtimeApi> RealtimeApi{this};
  // The injector creates these for their fields, and they listen from then on.
  Injected<ICupsLobbyController> Lobby{this};
  Injected<ContinueCupController> Continuation{this};
  Injected<CupsReminderController> Reminders{this};
  Injected<ICupsSummaryController> Summary{this};
};

}  // namespace

void Bindings::Perform(::Context& context) {
  Injector& injector = context.injector;
  injector.Bind<IEntry>().To<AppEntry>().AsSingleton();
  injector.Bind<ContinueCupController>().AsSingleton();
  injector.Bind<ICupController>().To<CupController>();
  injector.Bind<ICupsLobbyController>().To<CupsLobbyController>().AsSingleton();
  injector.Bind<ICupsSummaryController>().To<CupsSummaryController>().AsSingleton();
  injector.Bind<ICupStartController>().To<CupStartController>().AsSingleton();
  injector.Bind<CupsReminderController>().AsSingleton();
  injector.Bind<ICupControllerRepository>().To<CupControllerRepository>().AsSingleton();
  injector.Bind<TournamentSignals>().AsSingleton();
  injector.Bind<Services::CupJoinValidator>().AsSingleton();
  injector.Bind<Localizers::ICupLocalizer>().To<Localizers::CupLocalizer>().AsSingleton();

  Views::CupsLobby::Bind(context);
  Views::Cup::Bind(context);
  Views::CupsReminder::Bind(context);
  context.mediation.Bind<Views::TournamentInfoBoxView>().To<Views::TournamentInfoBoxMediator>();
  context.commands.Bind(ContextEvent::Start).To<BootCommand>().To<TrackingCommand>();
}

void Bindings::NameTypes() {
  Class::Name<Views::CupBrandMapping>("CupBrandMapping");
  Class::Name<Views::CupRestrictionMapping>("CupRestrictionMapping");
  Class::Name<Views::ButtonStyleMapping>("ButtonStyleMapping");
  Class::Name<Views::TournamentInfoBoxMapping>("TournamentInfoBoxMapping");
  Views::CupsLobby::NameTypes();
  Views::Cup::NameTypes();
  Views::CupsReminder::NameTypes();
}

}  // namespace Tournament
