/*
 * Connects the cups with the rest of the app: services go to the injector, a mediator to its view,
 * and two commands to the start of the context. Perform sets this up, and the start event then
 * sets the module going. Two small classes here move the player between sections, one on his
 * request and one on a message from the server.
 */
#include "tournament/cups/Bindings.h"

#include "core/ModuleBoot.h"
#include "engine/inject/Context.h"
#include "framework/notifications/Notifier.h"
#include "framework/sections/ISwitcher.h"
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
  // The order decides what the player sees. An open lobby wins, then the beginners' mode leads to
  // StartConnect, and the reason is shown only if neither applies. With an empty reason nothing
  // happens. The lobby must not be null.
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
  void OnContinue(const ServerEvent& event) {
    const auto cup = Models::Cup::In(event.o);
    // The cup from the event serves for this check alone. The screen gets just the uid.
    if (cup->IsAvailableOnMobile()) return Switcher->RootAndTo("Cup", cup->uid());
    Notifier->ShowNotification(Babel->Get("cup.cup_type_not_available"));
  }

  Injected<Qel::Notifications::INotifier> Notifier{this};
  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Qel::Sections::ISwitcher> Switcher{this};
};

// The four controllers in this list have their bindings in Perform, so one that is added here
// needs a binding there too.
struct BootCommand : Core::ModuleBoot<Schemas::CupSchemas, Schemas::CupsSchemas, Schemas::CupsLobbySchemas,
                                      ICupsLobbyController, ContinueCupController, CupsReminderController,
                                      ICupsSummaryController> {
  BootCommand() : ModuleBoot("Tournament") {}
};

}  // namespace

void Bindings::Perform(::Context& context) {
  Injector& injector = context.injector;
  injector.Bind<IEntry>().To<AppEntry>().AsSingleton();
  injector.Bind<ContinueCupController>().AsSingleton();
  Controllers::Bind(injector);
  injector.Bind<ICupsLobbyController>().To<CupsLobbyController>().AsSingleton();
  injector.Bind<ICupsSummaryController>().To<CupsSummaryController>().AsSingleton();
  injector.Bind<CupsReminderController>().AsSingleton();
  // A single instance is essential: a row dispatches on the same object that its screen listens
  // to.
  injector.Bind<TournamentSignals>().AsSingleton();
  injector.Bind<Services::CupJoinValidator>().AsSingleton();
  Localizers::Bind(injector);

  Views::CupsLobby::Bind(context);
  Views::Cup::Bind(context);
  Views::CupsReminder::Bind(context);
  context.mediation.Bind<Views::TournamentInfoBoxView>().To<Views::TournamentInfoBoxMediator>();
  // Both commands hang on the same event, one to boot the module and one to begin the tracking.
  context.commands.Bind(ContextEvent::Start).To<BootCommand>().To<TrackingCommand>();
}

// Needs no context, unlike Perform, and passes the mapping types of the views on by class.
void Bindings::NameTypes() {
  Class::Names<Views::CupBrandMapping, Views::CupRestrictionMapping, Views::ButtonStyleMapping,
               Views::TournamentInfoBoxMapping>();
  Views::CupsLobby::NameTypes();
  Views::Cup::NameTypes();
  Views::CupsReminder::NameTypes();
}

}  // namespace Tournament
