/*
 * Paints a card's goal matrix onto images whose object names are cell numbers. Wake collects the
 * cells, and SetCard then draws them; before Wake it has none to draw.
 */
#include "cards/shared/views/GoalMatrix.h"

#include <charconv>

#include "core/Colors.h"

namespace Shared::Views::GoalMatrix {

std::vector<std::pair<int, Ref<Image>>> CellsBelow(const Object& holder) {
  std::vector<std::pair<int, Ref<Image>>> cells;
  for (Image* image : holder.GetAllInChildren<Image>(true)) {
    const std::string& name = image->GetObject().name;
    int cell = 0;
    const auto [end, error] = std::from_chars(name.data(), name.data() + name.size(), cell);
    // The whole name must be a number: "12" gives cell 12, while "12a" and "Dot" are passed over.
    if (error == std::errc() && end == name.data() + name.size()) cells.emplace_back(cell, image);
  }
  return cells;
}

void GoalMatrixView::Wake() { cells = CellsBelow(*ui->DotHolder); }

void GoalMatrixView::SetCard(std::shared_ptr<const Core::Models::Card> value) {
  card = std::move(value);
  const auto* save = card ? card->save_matrix() : nullptr;
  // A save matrix takes precedence, so strike is set only in its absence.
  const auto* strike = card && !save ? card->strike_matrix() : nullptr;
  const auto* matrix = strike ? strike : save;
  for (const auto& [cell, image] : cells) {
    const bool isSet = matrix && matrix->At(cell);
    image->SetSprite(strike ? ui->StrikeSprite : ui->SaveSprite);
    // With an empty sprite the picture alone shows the state, and the colour is left untouched.
    if (ui->EmptySprite) {
      if (!isSet) image->SetSprite(ui->EmptySprite);
      continue;
    }
    image->SetColor(!isSet   ? Colors::GoalMatrix::EmptyColor
                    : strike ? Colors::GoalMatrix::StrikeColor
                             : Colors::GoalMatrix::SaveColor);
  }
}

}  // namespace Shared::Views::GoalMatrix
