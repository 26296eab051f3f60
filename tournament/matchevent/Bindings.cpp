/*
 * Wires the match event into the app: the shapes of its messages, the start command, the views
 * with their mediators, and the entry by which other modules open the screen. Perform maps the
 * screen under Section, and AppEntry later switches to that same name. The localizer, the
 * controller and the entry are singletons, so the box at home, the popup and the entry all look at
 * one offer.
 */
#include "tournament/matchevent/Bindings.h"

#include "core/ModuleBoot.h"
#include "core/schemas/SchemaObjects.h"
#include "engine/inject/Context.h"
#include "tournament/matchevent/views/Popup.h"
#include "tournament/matchevent/views/WorldBox.h"

namespace MatchEvent {

using Controllers::MatchEventController;
using namespace Views::MatchEventPopup;
using namespace Views::WorldBox;

namespace {

constexpr const char* Section = "MatchEvent";

struct MatchEventSchemas : Qel::Remote::Smartfox::Schema::Base::SchemaProviderAdapter {
  MatchEventSchemas() {
    using namespace Core::Schemas::SchemaObjects;
    // The small shapes are built first and nested below; this one serves both the opponent and the
    // player's own team.
    const BasicSchema team{{"user", User},
                           {"slots", ArrayOf(BasicSchema{{"slot", Integer}, {"back", CardImage}})}};
    const BasicSchema reward{{"cards", ArrayOf(BasicSchema{{"id", Integer}, {"amount", Integer}})},
                             {"coins", Integer}};
    const BasicSchema match{
        {"opponent", team}, {"own", team}, {"reward", reward}, {"expires_in_sec", Integer}};
    DescriptionFor(Message::Get).Response({{"next_match_in_sec", Integer}, {"match", match}});
    DescriptionFor(Message::Participate);
  }
};

class AppEntry : public Service, public IEntry {
  void ShowMatchEvent() override {
    // An offer that ran out while its button was still on screen opens nothing: at 0 seconds left
    // it no longer counts as valid.
    if (Controller->Info.ContainsValidMatch()) Switcher->To(Section);
  }
  Injected<MatchEventController> Controller{this};
  Injected<Qel::Sections::ISwitcher> Switcher{this};
};

struct BootCommand : Core::ModuleBoot<MatchEventSchemas, MatchEventController> {
  BootCommand() : ModuleBoot("MatchEvent") {}
};

}  // namespace

void Bindings::Perform(::Context& context) {
  Injector& injector = context.injector;
  // Fetched at once and not injected later, so the switcher has to be bound before this runs.
  injector.Get<Qel::Sections::ISwitcher>()->Map<MatchEventView>(Section,
                                                                "MatchEvent/Sections/Section - MatchEvent");
  context.mediation.Bind<MatchEventView>().To<MatchEventMediator>();
  context.mediation.Bind<MatchEventWorldBoxView>().To<MatchEventWorldBoxMediator>();
  injector.Bind<IEntry>().To<AppEntry>().AsSingleton();
  injector.Bind<Localizers::MatchEventLocalizer>().AsSingleton();
  // Info lives in the controller, so a second instance would give the box and the popup separate
  // offers.
  injector.Bind<MatchEventController>().AsSingleton();
  context.commands.Bind(ContextEvent::Start).To<BootCommand>();
}

void Bindings::NameTypes() {
  Class::Names<MatchEventWorldBoxMapping, MatchEventMapping>();
  Class::Names<TeamMapping, FormationMapping, RewardsMapping, CoinsRewardMapping, CardsRewardMapping,
               RewardCardMapping>("MatchEvent");
}

}  // namespace MatchEvent
