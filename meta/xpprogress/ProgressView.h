#pragma once

#include "engine/mediation/Mapped.h"
#include "engine/render/Label.h"
#include "engine/templates/Field.h"
#include "meta/xpprogress/ProgressLocalizer.h"

namespace XpProgress::Views {

struct ProgressMapping : Qel::Mediation::ViewMapping {
  Field<Transform> BarBounds{this, "BarBounds"};
  Field<Transform> XP{this, "XP"};                                 // what the player had before and still has
  Field<Transform> Progress{this, "Progress"};                     // what he has gained or lost
  Field<Object> ProgressAddedSprite{this, "ProgressAddedSprite"};  // one of the two fills `Progress`
  Field<Object> ProgressRemovedSprite{this, "ProgressRemovedSprite"};
  Field<Label> ChangeLeftText{this, "ChangeLeftText"};
  Field<Label> ChangeRightText{this, "ChangeRightText"};
  Field<Object> NewLevel{this, "NewLevel"};
  Field<Label> NewLevelText{this, "NewLevelText"};
  // One of the two says that the XP stays the same, because an empty bar alone would puzzle.
  Field<Object> NoChangeLeft{this, "NoChangeLeft"};
  Field<Object> NoChangeRight{this, "NoChangeRight"};
};

// The way through a level, and what a match has added to it or taken away.
class ProgressView : public Qel::Mediation::Mapped<ProgressMapping> {
 public:
  void PostConstruct() override { Render(XpProgressInfo()); }
  void Render(const XpProgressInfo& info, bool namesLevel = true);

 private:
  Injected<Localizers::IProgressLocalizer> Localizer{this};
};

}  // namespace XpProgress::Views
