#pragma once

#include "engine/mediation/Mapped.h"
#include "framework/sections/viewbased/SubSectionMediator.h"
#include "framework/suspending/ISuspender.h"
#include "tournament/saga/Controllers.h"
#include "tournament/saga/views/Level.h"

// The levels at their places on the map, the route between them, and the plane that flies it.
namespace Saga::Views {

// The marker for the level with this uid, in any world.
struct LevelMarker : Component {
  Field<std::string> LevelUid{this, "LevelUid", ""};
};

// The route from one level to the next.
struct LegMapping : ViewMapping {
  Field<Object> Travelled{this, "Travelled"};
  Field<Object> Ahead{this, "Ahead"};
};

struct AirplaneMapping : ViewMapping {
  Field<Object> Transform{this, "Transform"};  // its nose points up
  Field<VectorImage> Symbol{this, "Symbol"};
};

class AirplaneView : public Qel::Mediation::Mapped<AirplaneMapping> {
 public:
  static constexpr float AirportDuration = 0.5f, BaseFlightDuration = 0.75f, DurationPerUnit = 0.0135f;
  void PostConstruct() override { GetObject().SetActive(false); }
  Qel::Queues::Step BuildFlight(const LevelMarker& from, const LevelMarker& to);
};

struct LevelsMapping : ViewMapping {
  Field<Template> LevelPrefab{this, "LevelPrefab"};
  Field<AirplaneMapping> Airplane{this, "Airplane"};
  Field<Object> MappedLevels{this, "MappedLevels"};
  Field<Object> FallbackLevelHolder{this, "FallbackLevelHolder"};  // for levels that the map has no place for
  Field<Template> LevelMarkerPrefab{this, "LevelMarkerPrefab"};
  Field<Object> Route{this, "Route"};
  Field<Template> LegPrefab{this, "LegPrefab"};
};

class LevelsView : public Qel::Mediation::Mapped<LevelsMapping, Qel::Sections::ViewBased::SubSectionView> {
 public:
  void Init() override;
  // Replaces all levels; only the first ones pop in.
  Qel::Queues::Step UpdateLevels(const Models::WorldmapLevels& levels, int currentLevel);
  void UpdateRoute(const Models::WorldmapLevels& levels);
  // The step flies the plane to the new level.
  Qel::Queues::Step UpdateProgress(const Models::Progress& progress);

 private:
  void Enter(LevelMarker& marker);
  LevelMarker& MarkerFor(const std::string& uid);
  void AddLeg(const Models::Level& from, const Models::Level& to);

  Dictionary<std::string, Ref<LevelMarker>> markers;
  List<Ref<LevelView>> widgets;
  Ref<AirplaneView> airplane;
  std::optional<int> lastViewed;  // where the Tab key begins, because new levels have lost the focus
};

class LevelsMediator : public Qel::Sections::ViewBased::SubSectionMediator {
  void Init() override;
  void Prepare() override { Worldmap->RequestLevels(); }
  void OnRemove() override;
  void OnLevelsChanged();
  Qel::Queues::Step Redraw();
  Routine FlyOnceSeen();

  Injected<LevelsView> View{this};
  Injected<Controllers::IWorldmapController> Worldmap{this};
  Injected<Controllers::LastLevelController> LastLevel{this};
  Injected<Controllers::IProgressController> Progress{this};
  Injected<Qel::Suspending::ISuspender> Suspender{this};
};

}  // namespace Saga::Views
