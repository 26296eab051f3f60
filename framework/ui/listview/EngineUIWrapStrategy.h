#pragma once

#include "base/Vector.h"
#include "engine/ui/ScrollBar.h"

class ScrollView;

namespace Qel::UI::ListView {

// Where in the viewport an item ends up. `Center` is as `Start`.
enum class ScrollTarget { Start, Center, End };

// The arithmetic of a recycling list or grid. Items stand in lines across the scroll direction, cell by cell without
// gaps, from the content's upper left corner on. A position is the upper left corner of a cell in the content.
//
// There are slots for all lines that can be seen at once and for one spare line. They form a ring: a slot that leaves
// the view on one side moves by the length of the ring to the other.
class EngineUIWrapStrategy {
 public:
  // A horizontal list scrolls to the right, a vertical one down.
  EngineUIWrapStrategy(ScrollView& scroll, Vector2 itemSize, bool isHorizontal);

  bool FitsView() const;  // the viewport still has the size that this was made for

  // Along the scroll direction, and partly visible ones count too.
  int NumberOfVisiblePrimarySlots() const { return lines; }
  int NumberOfVisibleSecondarySlots() const { return itemsPerLine; }  // across it, whole ones only
  int NumberOfVisibleSlots() const { return lines * itemsPerLine; }
  int NumberOfSlots() const { return (lines + 1) * itemsPerLine; }
  ScrollBar::Direction ScrollbarDirection() const;

  Vector2 IndexToPosition(int index) const;
  int PositionToIndex(Vector2 position) const;  // negative before the first item
  Vector2 ContentSize(int totalItems) const;
  bool NeedsScrollbar(int totalItems) const;

  // Where the content stands now: how far it has been scrolled, in units.
  float Scrolled() const;
  void ScrollTo(float scrolled);  // not beyond the ends
  float IndexToScrolled(int index, ScrollTarget target) const;
  float ScrollValue() const;                       // as a share of the whole way
  float ScrollValueToScrolled(float value) const;  // one viewport from here at most

  bool IsInVisibleRange(Vector2 position) const;
  // Call it after each movement, whose direction decides at which end slots are missing.
  void UpdateScrollDirection();
  bool NeedsWrap(Vector2 position) const;
  // Where a slot that has left the view comes into view next.
  Vector2 NewPosition(Vector2 position) const;
  bool IsAtEnd() const;

 private:
  // The line, and the index in it. Positions are always computed from these, so that rounding errors don't add up.
  struct Cell {
    int line, index;
  };
  Cell CellAt(Vector2 position) const;
  Vector2 PositionOf(Cell cell) const;
  float DistanceFromStart(Vector2 position) const;  // from the viewport's edge to the cell's
  float Hidden() const;

  ScrollView& scroll;
  const bool isHorizontal;
  const Vector2 itemSize;
  const float itemLength;  // along the scroll direction
  const Vector2 area;
  const float viewLength;
  int lines, itemsPerLine;
  float lastScrolled;
  bool increasing = true;  // the last movement went towards the end
};

}  // namespace Qel::UI::ListView
