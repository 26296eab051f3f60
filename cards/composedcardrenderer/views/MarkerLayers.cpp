/*
 * Collects the position markers once from the names of the child objects, then shows for each card
 * those whose set of positions matches.
 */
#include "cards/composedcardrenderer/views/MarkerLayers.h"

#include <algorithm>

namespace ComposedCardRenderer::Views {

void PositionView::PostConstruct() {
  for (Object* marker : GetObject().Children()) {
    const auto letters = Split(marker->name, '_');
    markers.emplace_back(std::vector<std::string>(letters.begin(), letters.end()), marker);
  }
}

void PositionView::Render(const CardRenderInfo& info) {
  for (const auto& [positions, marker] : markers) {
    const auto isMarked = [&positions](const std::string& position) {
      return std::find(positions.begin(), positions.end(), position) != positions.end();
    };
    // The sizes are compared too, so that a card with just "M" doesn't light "M_F". The order is
    // free: "F", "M" matches it.
    marker->SetActive(positions.size() == info.Positions.size() &&
                      std::all_of(info.Positions.begin(), info.Positions.end(), isMarked));
  }
}

}  // namespace ComposedCardRenderer::Views
