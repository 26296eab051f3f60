/*
 * Wires the saga into the app. Perform maps the world map's screen under Section, pairs four views
 * with their mediators and binds the objects that they share, then lets Controllers::Bind add its
 * own. Other modules come in through IEntry, whose AppEntry switches to that same section name.
 */
#include "tournament/saga/Bindings.h"

#include "engine/inject/Context.h"
#include "tournament/saga/views/Worldmap.h"

namespace Saga {

using namespace Views;

namespace {

constexpr const char* Section = "SagaWorldmap";

class AppEntry : public Service, public IEntry {
  // Sets no condition, unlike the entry of the match event, which first looks for a valid offer.
  void EnterSaga() override { Switcher->To(Section); }
  Injected<Qel::Sections::ISwitcher> Switcher{this};
};

}  // namespace

void Bindings::Perform(::Context& context) {
  Injector& injector = context.injector;
  // Needs the switcher to be bound already, as it is taken from the injector on the spot.
  injector.Get<Qel::Sections::ISwitcher>()->Map<WorldmapView>(Section, "Saga/Sections/Section - Worldmap");
  injector.Bind<Localizers::SagaLocalizer>().AsSingleton();
  injector.Bind<IEntry>().To<AppEntry>().AsSingleton();
  // Single, as are the signals below, so that sender and listener hold the same object; with two
  // instances a signal would miss its listeners.
  injector.Bind<WorldmapSignals>().AsSingleton();
  injector.Bind<LevelDetailSignals>().AsSingleton();
  context.mediation.Bind<WorldmapView>().To<WorldmapMediator>();
  context.mediation.Bind<LevelsView>().To<LevelsMediator>();
  context.mediation.Bind<LevelDetailView>().To<LevelDetailMediator>();
  context.mediation.Bind<FriendResultsView>().To<FriendResultsMediator>();
  Controllers::Bind(context);
}

void Bindings::NameTypes() {
  Class::Names<WorldmapMapping, LevelsMapping, LevelMarker, LegMapping, AirplaneMapping, LevelMapping,
               LevelStatusMapping, LevelStarsMapping, FriendsMapping, LevelDetailMapping, OpponentMapping,
               StartLevelMapping, RewardTiersMapping, RewardTierMapping, CoinsMapping, CardsMapping,
               CardMapping, RestrictionsMapping, OwnActiveMapping, FriendResultsInfoMapping,
               FullSagaUserMapping, FriendResultsMapping, FriendResultMapping>("Saga");
}

}  // namespace Saga
