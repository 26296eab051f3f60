/*
 * Sets up the head-to-head game: the schemas of its messages, a service that waits for games to
 * start, and its screen and type names. The context's start event is bound to a boot command made
 * from the schemas and the observer. When a game between two gamers starts, the observer replaces
 * the `Helpers::Runtime` of the game before with a new one and switches to the game's section.
 */
#include "headtohead/game/Bindings.h"

#include "core/ModuleBoot.h"
#include "core/controllers/RealtimeControllers.h"
#include "core/schemas/SchemaObjects.h"
#include "engine/inject/Context.h"
#include "framework/sections/ISwitcher.h"
#include "headtohead/game/views/Parts.h"

namespace HeadToHead::Game {

namespace {

struct GameSchemas : Qel::Remote::Smartfox::Schema::Base::SchemaProviderAdapter {
  GameSchemas() {
    using namespace Core::Schemas::SchemaObjects;
    namespace Objects = Core::Schemas::SchemaObjects;
    const auto describe = [this](const char* message, const BasicSchema& request,
                                 const BasicSchema& response) {
      // Each message has the `Scoped` fields besides its own, in both directions.
      DescriptionFor(message).Request(Scoped + request).Response(Scoped + response);
    };
    const BasicSchema card{{"iuid", String}, {"card_id", Integer}, {"back", Objects::CardImage}};
    const BasicSchema reveal{{"gamer", String},          {"card_value_type", String},
                             {"card_id", Integer},       {"card_values", IntegerArray},
                             {"fallback_used", Boolean}, {"won", Boolean},
                             {"draw", Boolean}};
    const BasicSchema gesture{{"card_iuid", String}, {"interaction", String}};
    // These four have no fields of their own either way.
    for (const char* bare : {Message::Initialize, Message::Initialized, Message::Ready, Message::Surrender})
      describe(bare, Empty, Empty);
    describe(Message::Table, Empty, {{"round", Integer}, {"num_rounds", Integer}});
    describe(Message::Gamer, Empty,
             {{"iuid", String},
              {"user_uid", String},
              {"goals", Integer},
              {"field", card},
              {"hand", ArrayOf(card)},
              {"card_value_type", String}});
    describe(Message::RoundStart, Empty, {{"round", Integer}});
    // `GameMachine::FindState` picks the state by which of these keys is there. The countdown has
    // no part in that choice and is raised as a signal.
    describe(Message::Phase, Empty,
             {{"countdown", Objects::Countdown},
              {"reveal_card_value_type", BasicSchema{{"card_value_type", String}}},
              {"play_card", Empty},
              {"reveal_cards", BasicSchema{{"reveals", ArrayOf(reveal)}}},
              {"wait", Empty}});
    describe(Message::Timeout, Empty, {{"message", String}});
    describe(Message::PlayCard, {{"card_iuid", String}}, Empty);
    // What comes back also names the gamer, which the request leaves out.
    describe(Message::InteractWithHand, gesture, gesture + BasicSchema{{"gamer", String}});
    describe(Message::PublicChat::Send, {{"msg", Integer}}, Empty);
    describe(Message::PublicChat::Receive, Empty, {{"gamer", String}, {"msg", Integer}});
  }
};

// Opens every head-to-head game, whatever the player is doing.
class GameStartObserver : public Service {
  void PostConstruct() override {
    GameStartController->GameStartSignal.AddListener(lifetime, this, &GameStartObserver::OnGameStart);
  }
  void OnGameStart(const Core::Models::GameStart& start) {
    if (!start.HeadToHead) return;
    // Returns before the bound runtime is touched, so a start that doesn't fit leaves the game
    // before it alone.
    if (start.HeadToHead->gamers().Count() != 2)
      return Qel::Logging::Logger("HeadToHead")
          .Warn("Ignoring a game that isn't one of two:", start.MatchInfo->uid());
    Injector& injector = Context::Current()->injector;
    // The earlier runtime is cleaned up while it is still bound, then unbound to make room for the
    // new one.
    if (injector.IsBound<Helpers::Runtime>()) {
      injector.Get<Helpers::Runtime>()->CleanUp();
      injector.Unbind<Helpers::Runtime>();
    }
    // Bound before the switch, so that the section can find the runtime of this game.
    injector.Bind<Helpers::Runtime>().To(std::make_shared<Helpers::Runtime>(injector, start));
    Switcher->RootAndTo("HeadToHead.Game");
  }

  Injected<Core::Controllers::IGameStartController> GameStartController{this};
  Injected<Qel::Sections::ISwitcher> Switcher{this};
};

using BootCommand = Core::ModuleBoot<GameSchemas, GameStartObserver>;

}  // namespace

void Bindings::Perform(Context& context) {
  context.injector.Bind<GameStartObserver>().AsSingleton();
  Views::BindScreen(context);
  context.commands.Bind(ContextEvent::Start).To<BootCommand>();
}

void Bindings::NameTypes() {
  Views::NameScreenTypes();
  Views::NameHudTypes();
  Views::NameCardsTypes();
  Views::NameFieldTypes();
}

}  // namespace HeadToHead::Game
