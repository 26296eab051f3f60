#include "tournament/saga/Bindings.h"

#include "engine/inject/Context.h"
#include "tournament/saga/views/Worldmap.h"

namespace Saga {

using namespace Views;

namespace {

constexpr const char* Section = "SagaWorldmap";

class AppEntry : public Service, public IEntry {
  void EnterSaga() override { Switcher->To(Section); }
  Injected<Qel::Sections::ISwitcher> Switcher{this};
};

}  // namespace

void Bindings::Perform(::Context& context) {
  Injector& injector = context.injector;
  injector.Get<Qel::Sections::ISwitcher>()->Map<WorldmapView>(Section, "Saga/Sections/Section - Worldmap");
  injector.Bind<Localizers::SagaLocalizer>().AsSingleton();
  injector.Bind<IEntry>().To<AppEntry>().AsSingleton();
  injector.Bind<WorldmapSignals>().AsSingleton();
  injector.Bind<LevelDetailSignals>().AsSingleton();
  context.mediation.Bind<WorldmapView>().To<WorldmapMediator>();
  context.mediation.Bind<LevelsView>().To<LevelsMediator>();
  context.mediation.Bind<LevelDetailView>().To<LevelDetailMediator>();
  context.mediation.Bind<FriendResultsView>().To<FriendResultsMediator>();
  Controllers::Bind(context);
}

void Bindings::NameTypes() {
  Class::Name<WorldmapMapping>("Saga.WorldmapMapping");
  Class::Name<LevelsMapping>("Saga.LevelsMapping");
  Class::Name<LevelMarker>("Saga.LevelMarker");
  Class::Name<LegMapping>("Saga.LegMapping");
  Class::Name<AirplaneMapping>("Saga.AirplaneMapping");
  Class::Name<LevelMapping>("Saga.LevelMapping");
  Class::Name<LevelStatusMapping>("Saga.LevelStatusMapping");
  Class::Name<LevelStarsMapping>("Saga.LevelStarsMapping");
  Class::Name<FriendsMapping>("Saga.FriendsMapping");
  Class::Name<LevelDetailMapping>("Saga.LevelDetailMapping");
  Class::Name<OpponentMapping>("Saga.OpponentMapping");
  Class::Name<StartLevelMapping>("Saga.StartLevelMapping");
  Class::Name<RewardTiersMapping>("Saga.RewardTiersMapping");
  Class::Name<RewardTierMapping>("Saga.RewardTierMapping");
  Class::Name<CoinsMapping>("Saga.CoinsMapping");
  Class::Name<CardsMapping>("Saga.CardsMapping");
  Class::Name<CardMapping>("Saga.CardMapping");
  Class::Name<RestrictionsMapping>("Saga.RestrictionsMapping");
  Class::Name<OwnActiveMapping>("Saga.OwnActiveMapping");
  Class::Name<FriendResultsInfoMapping>("Saga.FriendResultsInfoMapping");
  Class::Name<FullSagaUserMapping>("Saga.FullSagaUserMapping");
  Class::Name<FriendResultsMapping>("Saga.FriendResultsMapping");
  Class::Name<FriendResultMapping>("Saga.FriendResultMapping");
}

}  // namespace Saga
