#pragma once

#include <optional>
#include <utility>
#include <vector>

#include "cards/composedcardrenderer/views/LayerView.h"
#include "core/models/GoalMatrix.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"

namespace ComposedCardRenderer::Views {

// How a cell is drawn when it is set.
struct MatrixSprite : Record {
  Field<::Sprite> Sprite{this, "Sprite", Optional};  // without one a plain surface
  Field<::Color> Color{this, "Color"};
};

struct GoalMatrixMapping : Qel::Mediation::ViewMapping {
  Field<MatrixSprite> SaveSprite{this, "SaveSprite"};
  Field<MatrixSprite> StrikeSprite{this, "StrikeSprite"};
  Field<Color> EmptyColor{this, "EmptyColor"};
  Field<Object> DotHolder{this, "DotHolder"};  // holds the images, which are named after their cells
};

// Where a card shoots, or which part of the goal it covers.
class GoalMatrixView : public LayerView<GoalMatrixMapping> {
 public:
  void PostConstruct() override;
  void Render(const std::optional<Core::Models::GoalMatrix>& strike,
              const std::optional<Core::Models::GoalMatrix>& save);

 private:
  std::vector<std::pair<int, Ref<Image>>> cells;
};

}  // namespace ComposedCardRenderer::Views
