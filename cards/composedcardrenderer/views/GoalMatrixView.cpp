/*
 * Colours the cells of a goal to show a card's strike or save matrix. The cells are collected
 * once, and each Render repaints all of them, so nothing of the previous card remains visible.
 */
#include "cards/composedcardrenderer/views/GoalMatrixView.h"

#include "cards/shared/views/GoalMatrix.h"

namespace ComposedCardRenderer::Views {

void GoalMatrixView::PostConstruct() { cells = Shared::Views::GoalMatrix::CellsBelow(*ui->DotHolder); }

void GoalMatrixView::Render(const std::optional<Core::Models::GoalMatrix>& strike,
                            const std::optional<Core::Models::GoalMatrix>& save) {
  // When a card has both, the strike matrix wins.
  const auto& matrix = strike ? strike : save;
  ui->DotHolder->SetActive(matrix.has_value());
  if (!matrix) return;
  const MatrixSprite& look = strike ? *ui->StrikeSprite : *ui->SaveSprite;
  for (const auto& [cell, image] : cells) {
    image->SetSprite(look.Sprite ? look.Sprite.Get() : Image::Plain());
    image->SetColor(matrix->At(cell) ? look.Color : ui->EmptyColor);
  }
}

}  // namespace ComposedCardRenderer::Views
