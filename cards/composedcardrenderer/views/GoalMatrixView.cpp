#include "cards/composedcardrenderer/views/GoalMatrixView.h"

#include <charconv>

namespace ComposedCardRenderer::Views {

void GoalMatrixView::PostConstruct() {
  LayerView::PostConstruct();
  for (Image* image : ui->DotHolder->GetAllInChildren<Image>(true)) {
    const std::string& name = image->GetObject().name;
    int cell = 0;
    const auto [end, error] = std::from_chars(name.data(), name.data() + name.size(), cell);
    if (error == std::errc() && end == name.data() + name.size()) cells.emplace_back(cell, image);
  }
}

void GoalMatrixView::Render(const std::optional<Core::Models::GoalMatrix>& strike,
                            const std::optional<Core::Models::GoalMatrix>& save) {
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
