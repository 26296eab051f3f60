#pragma once

#include "core/views/emblem/EmblemView.h"
#include "engine/mediation/Mapped.h"
#include "engine/render/Label.h"
#include "engine/ui/Button.h"
#include "engine/ui/VectorImage.h"
#include "framework/queues/IQueueable.h"
#include "framework/ui/animation/CanvasGroupAnimations.h"
#include "tournament/saga/Models.h"

// A level on the map, and the parts of it that the dialogs show too.
namespace Saga::Views {

using Core::Views::Emblem::EmblemMapping;
using Core::Views::Emblem::EmblemView;
using Qel::Mediation::ViewMapping;

struct WorldmapSignals {
  Signal<Models::LevelPtr> ChooseLevel;
};

struct LevelStarsMapping : ViewMapping {
  Fields<VectorImage> Stars{this, "Stars"};
  Field<float> AlphaActive{this, "AlphaActive", 1.0f};
  Field<float> AlphaInactive{this, "AlphaInactive", 0.3f};
  void Render(int numberOfStars) const;
};

struct FriendsMapping : ViewMapping {
  Fields<EmblemMapping> Emblems{this, "Emblems"};
  void Render(const Models::Level& level) const;  // the first friends who have played it
};

struct LevelStatusMapping : ViewMapping {
  Field<Object> NotBeatenBg{this, "NotBeatenBg"};
  Field<Object> BeatenBg{this, "BeatenBg"};
  Field<Object> CurrentIndicator{this, "CurrentIndicator"};
  Field<Object> LockedIndicator{this, "LockedIndicator"};
  Fields<Object> ViewedIndicators{this, "ViewedIndicators"};
  void Render(const Models::Level& level, int currentLevel) const;
};

struct LevelMapping : ViewMapping {
  Field<CanvasGroup> Widget{this, "Widget"};
  Field<Button> SelectButton{this, "SelectButton"};
  Fields<Label> NumberLabel{this, "NumberLabel"};  // one for each status, in its colour
  Field<LevelStatusMapping> LevelStatus{this, "LevelStatus"};
  Field<LevelStarsMapping> LevelStars{this, "LevelStars"};
  Field<FriendsMapping> Friends{this, "Friends"};
};

// Invisible until it is shown.
class LevelView : public Qel::Mediation::Mapped<LevelMapping> {
 public:
  static constexpr float AniDuration = 0.8f;

  void PostConstruct() override;
  void Render(Models::LevelPtr level, int currentLevel);  // the level whose details are open, or -1
  void SetFirstSelected();                                // the Tab key begins at this level
  Qel::Queues::Step Show(bool pops);
  Qel::Queues::Step Remove();

 private:
  void Select();

  Injected<WorldmapSignals> Signals{this};
  Models::LevelPtr level;
  std::optional<Qel::UI::Animation::Pop> pop;
};

}  // namespace Saga::Views
