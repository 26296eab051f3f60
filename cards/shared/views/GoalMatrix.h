#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "core/models/Card.h"
#include "engine/mediation/Mapped.h"
#include "engine/render/Sprite.h"
#include "engine/templates/Field.h"
#include "engine/ui/Image.h"

namespace Shared::Views::GoalMatrix {

// The images at and below an object that are named after cells of the goal.
std::vector<std::pair<int, Ref<Image>>> CellsBelow(const Object& holder);

struct GoalMatrixMapping : Qel::Mediation::ViewMapping {
  Field<Sprite> SaveSprite{this, "SaveSprite"};
  Field<Sprite> StrikeSprite{this, "StrikeSprite"};
  // With this sprite, all three are drawn in their own colours.
  Field<Sprite> EmptySprite{this, "EmptySprite", Optional};
  Field<Object> DotHolder{this, "DotHolder"};
};

// What a card covers of the goal, or else where it shoots.
class GoalMatrixView : public Qel::Mediation::Mapped<GoalMatrixMapping, Component> {
 public:
  void Wake() override;
  const std::shared_ptr<const Core::Models::Card>& Card() const { return card; }
  void SetCard(std::shared_ptr<const Core::Models::Card> value);  // or none

 private:
  std::vector<std::pair<int, Ref<Image>>> cells;
  std::shared_ptr<const Core::Models::Card> card;
};

}  // namespace Shared::Views::GoalMatrix
