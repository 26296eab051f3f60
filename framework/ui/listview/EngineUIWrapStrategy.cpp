/*
 * Turns item indices into places in a scrolling list or grid and back, and tells which slots have
 * left the view and where they go next. Places are reduced to a line and an index in it, so the
 * same formulas serve horizontal and vertical lists. `UpdateScrollDirection` has to run after a
 * movement and before `NeedsWrap`, `NewPosition` and `IsAtEnd`, which rely on what it stores. The
 * view's size is taken once, so a resized view needs a new object.
 */
#include "framework/ui/listview/EngineUIWrapStrategy.h"

#include <algorithm>
#include <cmath>

#include "base/Maths.h"
#include "engine/scene/Transform.h"
#include "engine/ui/ScrollView.h"

namespace Qel::UI::ListView {

EngineUIWrapStrategy::EngineUIWrapStrategy(ScrollView& scroll, Vector2 itemSize, bool isHorizontal)
    : scroll(scroll),
      isHorizontal(isHorizontal),
      itemSize(itemSize),
      itemLength(isHorizontal ? itemSize.x : itemSize.y),
      area(scroll.GetTransform().Size()),
      viewLength(isHorizontal ? area.x : area.y),
      lastScrolled(Scrolled()) {
  // In a vertical view of 300 by 500 with items of 100 by 120, 4.17 lines fit, so `lines` is 5 and
  // `itemsPerLine` is 3. The minimum of 1 keeps later divisions by `itemsPerLine` valid when an
  // item is larger than the view.
  const Vector2 fitting = area / itemSize;
  lines = std::max(1, static_cast<int>(std::ceil(isHorizontal ? fitting.x : fitting.y)));
  itemsPerLine = std::max(1, static_cast<int>(std::floor(isHorizontal ? fitting.y : fitting.x)));
}

bool EngineUIWrapStrategy::FitsView() const { return scroll.GetTransform().Size() == area; }

ScrollBar::Direction EngineUIWrapStrategy::ScrollbarDirection() const {
  return isHorizontal ? ScrollBar::Direction::LeftToRight : ScrollBar::Direction::TopToBottom;
}

EngineUIWrapStrategy::Cell EngineUIWrapStrategy::CellAt(Vector2 position) const {
  // Rounds instead of truncating, so that a position slightly off a cell's corner still finds that
  // cell. Rows count downwards while y grows upwards, hence the minus.
  const int column = static_cast<int>(std::round(position.x / itemSize.x));
  const int row = static_cast<int>(std::round(-position.y / itemSize.y));
  return isHorizontal ? Cell{column, row} : Cell{row, column};
}

Vector2 EngineUIWrapStrategy::PositionOf(Cell cell) const {
  const auto [column, row] = isHorizontal ? cell : Cell{cell.index, cell.line};
  return {itemSize.x * static_cast<float>(column), -itemSize.y * static_cast<float>(row)};
}

Vector2 EngineUIWrapStrategy::IndexToPosition(int index) const {
  return PositionOf({index / itemsPerLine, index % itemsPerLine});
}

int EngineUIWrapStrategy::PositionToIndex(Vector2 position) const {
  const auto [line, index] = CellAt(position);
  return line * itemsPerLine + index;
}

Vector2 EngineUIWrapStrategy::ContentSize(int totalItems) const {
  const int lineCount = (totalItems + itemsPerLine - 1) / itemsPerLine;
  const Vector2 cells{static_cast<float>(isHorizontal ? lineCount : itemsPerLine),
                      static_cast<float>(isHorizontal ? itemsPerLine : lineCount)};
  return itemSize * cells;
}

bool EngineUIWrapStrategy::NeedsScrollbar(int totalItems) const {
  const Vector2 size = ContentSize(totalItems);
  return (isHorizontal ? size.x : size.y) > viewLength;
}

float EngineUIWrapStrategy::Scrolled() const {
  const Vector2 place = scroll.Content()->AnchoredPosition();
  return isHorizontal ? -place.x : place.y;
}

void EngineUIWrapStrategy::ScrollTo(float scrolled) {
  // `Hidden` is negative when the content is shorter than the view. The inner maximum keeps the
  // upper bound from falling below the lower one, which `std::clamp` doesn't allow.
  scrolled = std::clamp(scrolled, 0.0f, std::max(Hidden(), 0.0f));
  scroll.velocity = {};
  scroll.Content()->SetAnchoredPosition(isHorizontal ? Vector2{-scrolled, 0} : Vector2{0, scrolled});
}

float EngineUIWrapStrategy::Hidden() const {
  const Vector2 size = scroll.Content()->Size();
  return (isHorizontal ? size.x : size.y) - viewLength;
}

float EngineUIWrapStrategy::IndexToScrolled(int index, ScrollTarget target) const {
  const float start = itemLength * static_cast<float>(index / itemsPerLine);
  // For `End`, a line that starts at 720 and is 120 long gives 340 in a view of 500. Near the
  // start the result is negative, which `ScrollTo` clamps.
  return target == ScrollTarget::End ? start + itemLength - viewLength : start;
}

float EngineUIWrapStrategy::ScrollValue() const { return Hidden() > 0 ? Clamp01(Scrolled() / Hidden()) : 0; }

float EngineUIWrapStrategy::ScrollValueToScrolled(float value) const {
  const float now = Scrolled();
  // From 100 in a view of 500, a value that asks for 1000 yields 600.
  return std::clamp(Clamp01(value) * Hidden(), now - viewLength, now + viewLength);
}

float EngineUIWrapStrategy::DistanceFromStart(Vector2 position) const {
  return (isHorizontal ? position.x : -position.y) - Scrolled();
}

bool EngineUIWrapStrategy::IsInVisibleRange(Vector2 position) const {
  const float distance = DistanceFromStart(position);
  return -itemLength < distance && distance < viewLength;
}

// A change of the content's size is no movement.
void EngineUIWrapStrategy::UpdateScrollDirection() {
  const float now = Scrolled();
  if (now != lastScrolled) increasing = now > lastScrolled;
  lastScrolled = now;
}

bool EngineUIWrapStrategy::NeedsWrap(Vector2 position) const {
  const float distance = DistanceFromStart(position);
  return increasing ? distance <= -itemLength : distance >= viewLength;
}

Vector2 EngineUIWrapStrategy::NewPosition(Vector2 position) const {
  const auto [line, index] = CellAt(position);
  return PositionOf({increasing ? line + lines + 1 : line - lines - 1, index});
}

// Within the last fiftieth of the way, but in a long list no further than one item.
bool EngineUIWrapStrategy::IsAtEnd() const {
  return Hidden() > 0 && Hidden() - lastScrolled <= std::min(0.02f * Hidden(), itemLength);
}

}  // namespace Qel::UI::ListView
