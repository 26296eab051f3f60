/*
 * Connects the classic match to the rest of the program and reacts to the start of games.
 * Perform() binds screens, mediators and services, and attaches two commands to the context's
 * start. From then on, a game start reaches two listeners: the observer, which prepares a runtime
 * and opens the "Game" section, and the tracking command, which reports it. The boot command also
 * listens for messages that couldn't be read, to bring the player home when the result of a match
 * is among them.
 */
#include "match/Bindings.h"

#include "core/ModuleBoot.h"
#include "core/controllers/RealtimeControllers.h"
#include "engine/inject/Context.h"
#include "match/prescreen/VsScreenView.h"
#include "match/schemas/GameFinishedSchemas.h"
#include "match/schemas/MatchClassicSchemas.h"
#include "match/spare/Decoration.h"
#include "match/views/classic/ClassicView.h"
#include "match/views/classic/hud/HudView.h"
#include "match/views/classic/playfield/Playfield.h"

namespace Match {
namespace {

using Core::Models::GameStart;

// Opens every classic match of one against one, whatever the player is doing.
class ClassicGameStartObserver : public Service {
  using MatchRuntime = Views::Classic::Helpers::Runtime;

  void PostConstruct() override {
    GameStartController->GameStartSignal.AddListener(lifetime, this, &ClassicGameStartObserver::OnGameStart);
  }

  void OnGameStart(const GameStart& start) {
    // A start without classic data, or with other team sizes, is left alone. This check also comes
    // first because the next one reads the first player of each team.
    if (!start.Classic || !start.Classic->Is1vs1()) return;
    const std::string me = UserController->Me()->uid();
    // The player may stand in either team; only when he is in neither is the start ignored, with a
    // warning.
    if (start.Classic->team_a()[0] != me && start.Classic->team_b()[0] != me)
      return Qel::Logging::Logger("Match").Warn("Ignoring the start of somebody else's match:",
                                                start.MatchInfo->uid());

    Injector& injector = Context::Current()->injector;
    // The runtime of an earlier match may still be bound. It is cleaned up while the injector can
    // still find it, before the new binding takes its place.
    if (injector.IsBound<MatchRuntime>()) injector.Get<MatchRuntime>()->Cleanup();
    // Bound before the switch below, so that the new section can already get the runtime of its
    // own match.
    injector.Bind<MatchRuntime>().To(std::make_shared<MatchRuntime>(injector, start));
    Switcher->RootAndTo("Game", Value::Of(start));
  }

  Injected<Core::Controllers::IGameStartController> GameStartController{this};
  Injected<Core::Controllers::IUserController> UserController{this};
  Injected<Qel::Sections::ISwitcher> Switcher{this};
};

class BootCommand : public Core::ModuleBoot<Schemas::MatchClassicSchemas, Schemas::GameFinishedSchemas,
                                            ClassicGameStartObserver> {
  void Execute() override {
    // The base's work comes first, and the subscriber is added to it: without this call the
    // schemas and the observer named above would not be handed to the boot.
    ModuleBoot::Execute();
    RealtimeApi->dispatcher.AddSubscriber(lifetime, Qel::Remote::Message::Connection::Unreadable, this,
                                          &BootCommand::OnUnreadable);
  }
  // If the result can't be read, this leads home from the match of any mode.
  void OnUnreadable(const ServerEvent& event) {
    // Other unreadable messages are passed over here. Only a lost result would leave the player in
    // a match that has no end.
    if (event.o.Get("message") != Value(Schemas::GameFinishedSchemas::Message)) return;
    Switcher->RootAndTo("World.Home");
    Notifier->ShowNotification(Babel->Get("match.finished.unreadable"));
  }

  Injected<Qel::Remote::IRealtimeApi> RealtimeApi{this};
  Injected<Qel::Sections::ISwitcher> Switcher{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
  Injected<Qel::I18n::IBabel> Babel{this};
};

// Reports the start of every match, classic or not.
class TrackingCommand : public Command {
  void Execute() override {
    GameStartController->GameStartSignal.AddListener(lifetime, [this](const GameStart& start) {
      // One start gives two reports, a screen and an event, both built from the same data by
      // TrackingOf().
      ScreenSignals->MatchScreenSignal.Dispatch(Views::Classic::TrackingOf(start));
      EventSignals->MatchStartEventSignal.Dispatch(Views::Classic::TrackingOf(start));
    });
  }

  Injected<Tracking::Signals::EventSignals> EventSignals{this};
  Injected<Tracking::Signals::ScreenSignals> ScreenSignals{this};
  Injected<Core::Controllers::IGameStartController> GameStartController{this};
};

}  // namespace

// "Game" is the name that the observer switches to, so the two must stay the same.
void Bindings::Perform(Context& context) {
  using namespace Views::Classic;
  context.injector.Get<Qel::Sections::ISwitcher>()->Map<ClassicView>("Game",
                                                                     "Match/Sections/Section - ClassicGame");
  context.injector.Bind<ClassicGameStartObserver>().AsSingleton();
  context.injector.Bind<InitializationSignals>().AsSingleton();
  context.mediation.Bind<ClassicView>().To<ClassicMediator>();
  context.mediation.Bind<PreScreenView>().To<PreScreenMediator>();
  Hud::Perform(context);
  Playfield::Perform(context);
  // Both commands run on the same event, so neither the observer's boot nor the tracking waits for
  // a match screen.
  context.commands.Bind(ContextEvent::Start).To<BootCommand>().To<TrackingCommand>();
}

void Bindings::NameTypes() {
  Class::Names<Views::Classic::ClassicMapping, Views::Classic::PreScreenMapping,
               PreScreen::Views::VsScreenMapping, PreScreen::Views::UVAnimator>();
  Views::Classic::Hud::NameTypes();
  Views::Classic::Playfield::NameTypes();
}

}  // namespace Match
