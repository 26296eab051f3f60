/*
 * Wires the lobby module into the application: sections to views, interfaces to singletons, views
 * to mediators, and the boot command to the start of the context. AppEntry is the way in for other
 * code, which names a game type and ends up in the matching section once the controller has
 * allowed the entry.
 */
#include "headtohead/lobbies/Bindings.h"

#include "core/ModuleBoot.h"
#include "engine/inject/Context.h"
#include "headtohead/lobbies/IEntry.h"
#include "headtohead/lobbies/Schemas.h"
#include "headtohead/lobbies/controllers/GameLobbiesController.h"
#include "headtohead/lobbies/views/CreateAiMatch.h"
#include "headtohead/lobbies/views/Overview.h"
#include "headtohead/lobbies/views/PreMatch.h"

namespace Lobbies {

using namespace Lobbies::Controllers;
using namespace Views::CreateAiMatch;
using namespace Views::Matchmaking;
using namespace Views::Overview;

namespace {

class AppEntry : public Service, public IEntry {
 public:
  // Searching for an opponent depends on MaySearch, which also gets the notifier. The AI lobby has
  // no such check.
  void EnterLobby(const std::string& gameType) override {
    if (MaySearch(*GameConfigController, *Notifier)) Enter("GameLobby", gameType);
  }
  void EnterAiLobby(const std::string& gameType) override { Enter("CreateAIMatch", gameType); }

 private:
  // Looks up the lobby by game type, asks the controller for entry and switches section only on
  // success. An error is shown and the player stays where he is. The section's name is kept as a
  // bare pointer until the answer comes, so callers must pass a string that lives on, as the
  // literals above do.
  void Enter(const char* section, const std::string& gameType) {
    const auto lobby =
        Controller->GameLobbies.Find([&](const auto& one) { return one->game_type() == gameType; });
    // An unknown game type, or a list without that lobby, ends here without any message.
    if (!lobby) return;
    Controller->AskForLobbyEnter(
        lobby->uid(), {lifetime, [this, section, lobby] { Switcher->To(section, lobby); }},
        {lifetime,
         [this](const std::shared_ptr<Core::Models::Error>& error) { ShowError(*Notifier, error); }});
  }

  Injected<Qel::Sections::ISwitcher> Switcher{this};
  Injected<GameLobbiesController> Controller{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
};

using BootCommand = Core::ModuleBoot<Schemas::GameLobbiesSchema, Schemas::LobbySchemas,
                                     Schemas::MatchPreSchemas, Schemas::MatchmakingSchemas, ILobbyController>;

}  // namespace

void Bindings::Perform(::Context& context) {
  Injector& injector = context.injector;
  const auto switcher = injector.Get<Qel::Sections::ISwitcher>();
  switcher->Map<OverviewView>("GameLobby", "Lobbies/Sections/Section - GameLobby");
  switcher->Map<CreateAiMatchView>("CreateAIMatch", "Lobbies/Sections/Section - CreateAiMatch");

  // Each of these is a singleton, so AppEntry, the mediators and other users share one instance
  // and its state. GameLobbiesController is bound as itself, without an interface.
  injector.Bind<IEntry>().To<AppEntry>().AsSingleton();
  injector.Bind<ICreateAIMatchController>().To<CreateAIMatchController>().AsSingleton();
  injector.Bind<GameLobbiesController>().AsSingleton();
  injector.Bind<ILobbyController>().To<LobbyController>().AsSingleton();
  injector.Bind<IMatchmakingController>().To<MatchmakingController>().AsSingleton();
  injector.Bind<Localizers::IAILocalizer>().To<Localizers::AILocalizer>().AsSingleton();

  context.mediation.Bind<OverviewView>().To<OverviewMediator>();
  context.mediation.Bind<NotParticipatingView>().To<NotParticipatingMediator>();
  context.mediation.Bind<SearchingMatchView>().To<SearchingMatchMediator>();
  context.mediation.Bind<MatchFoundView>().To<MatchFoundMediator>();
  context.mediation.Bind<CreateAiMatchView>().To<CreateAiMatchMediator>();
  context.mediation.Bind<OnboardingView>().To<OnboardingMediator>();
  Views::PreMatch::Bind(context);
  // Only bound here and run at the context's start, by which time the bindings above are in place.
  context.commands.Bind(ContextEvent::Start).To<BootCommand>();
}

// OverviewMapping is registered with its module in the name, the other six without a prefix.
void Bindings::NameTypes() {
  Class::Name<OverviewMapping>("Lobbies.OverviewMapping");
  Class::Names<MatchmakingMapping, NotParticipatingMapping, SearchingMatchMapping, MatchFoundMapping,
               CreateAiMatchMapping, AiOpponentMapping>();
  Views::PreMatch::NameTypes();
}

}  // namespace Lobbies
