/*
 * Joins the map and its two dialogs into one screen and chooses the level whose details are
 * requested. WorldmapView adds a view to each of the three parts and fades the map alone.
 * WorldmapMediator asks ILevelController for details on activation and on each ChooseLevel signal;
 * it doesn't open the dialog itself.
 */
#pragma once

#include "engine/mediation/Mapped.h"
#include "framework/queues/Q.h"
#include "framework/sections/viewbased/SectionRealtimeMediator.h"
#include "framework/sections/viewbased/SectionView.h"
#include "framework/sections/viewbased/Transition.h"
#include "tournament/saga/views/FriendResults.h"
#include "tournament/saga/views/LevelDetail.h"
#include "tournament/saga/views/Levels.h"

// The saga's one screen: the map, and its two dialogs.
namespace Saga::Views {

// What the screen may be entered with: a level whose detail is to open.
struct WorldmapPayload : Storable {
  explicit WorldmapPayload(std::string levelUid) : LevelUid(std::move(levelUid)) {}
  std::string LevelUid;
};

struct WorldmapMapping : ViewMapping {
  Field<CanvasGroup> Map{this, "Map"};
  Field<LevelsMapping> Levels{this, "Levels"};
  Field<LevelDetailMapping> LevelDetail{this, "LevelDetail"};
  Field<FriendResultsMapping> FriendResults{this, "FriendResults"};
};

class WorldmapView : public Qel::Mediation::Mapped<WorldmapMapping, Qel::Sections::ViewBased::SectionView> {
  using Q = Qel::Queues::Q;
  static constexpr Transition Fading{.fades = true, .in = 0.6f, .out = 0.4f};

  void Init() override {
    ui->Levels->AddView<LevelsView>();
    ui->LevelDetail->AddView<LevelDetailView>();
    ui->FriendResults->AddView<FriendResultsView>();
  }
  Qel::Queues::Step GetInTransition() override {
    // Alpha goes to 0 first and a yield follows, so the map isn't seen at full strength before the
    // fade starts.
    return Q::Script(Q::Delegation(lifetime, [this] { ui->Map->SetAlpha(0); }), Q::Yielding(),
                     Fading.In(*ui->Map));
  }
  Qel::Queues::Step GetOutTransition() override { return Fading.Out(*ui->Map); }
};

class WorldmapMediator : public Qel::Sections::ViewBased::SectionRealtimeMediator {
  void Init(const Value& data) override {
    // Other data, or an empty uid, leaves `wanted` null. Otherwise it becomes a level with nothing
    // but its uid set, enough to name the level in a request.
    if (const auto payload = data.If<std::shared_ptr<WorldmapPayload>>();
        payload && !payload->LevelUid.empty())
      wanted = Make<Models::Level>({{"level_uid", payload->LevelUid}});
    listeners.Register(Signals->ChooseLevel,
                       [this](const Models::LevelPtr& level) { LevelController->RequestDetails(level); });
  }
  // A level from the payload goes before the last one viewed, and stays set for later activations.
  // The last level can be null, as Redraw in Levels.cpp allows for, so RequestDetails has to cope
  // with that.
  void Activate() override { LevelController->RequestDetails(wanted ? wanted : LastLevel->LastLevel()); }

  Injected<WorldmapSignals> Signals{this};
  Injected<Controllers::ILevelController> LevelController{this};
  Injected<Controllers::LastLevelController> LastLevel{this};
  Models::LevelPtr wanted;
};

}  // namespace Saga::Views
