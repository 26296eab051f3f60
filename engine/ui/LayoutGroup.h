#pragma once

#include <optional>

#include <string_view>

#include "base/Vector.h"
#include "engine/ui/Layout.h"

// Room inside the edges of a group.
struct Padding {
  float left = 0, top = 0, right = 0, bottom = 0;
  bool operator==(const Padding&) const = default;
};
void ReadValue(std::string_view text, Padding& value);  // one number for all, or left, top, right, bottom

// Places the active children of its object in a row or column, in their order. They keep their own size, unless
// a `LayoutElement` on them says otherwise.
class LayoutGroup : public Layout {
 public:
  const Padding& GetPadding() const { return padding; }
  void SetPadding(const Padding& value) { Set(padding, value); }
  float Spacing() const { return spacing; }
  void SetSpacing(float value) { Set(spacing, value); }
  // Where the children stand in the room that is left: (0, 0) = lower left, (1, 1) = upper right.
  Vector2 Alignment() const { return alignment; }
  void SetAlignment(Vector2 value) { Set(alignment, value); }
  void SetReversed(bool value) { Set(reversed, value); }  // the last child first
  // Children fill the width of a column or the height of a row.
  void SetStretchesAcross(bool value) { Set(stretchesAcross, value); }

  // The size that fits the children, with padding.
  virtual Vector2 ContentSize() const;

  void OnChildrenChanged() override { MarkChanged(); }

 protected:
  explicit LayoutGroup(bool isColumn, Vector2 alignment) : isColumn(isColumn), alignment(alignment) {}
  void Arrange() override;

 private:
  const bool isColumn;
  Padding padding;
  Vector2 alignment;
  float spacing = 0;
  bool reversed = false;
  bool stretchesAcross = false;
};

// Places its children from left to right.
class HorizontalLayoutGroup : public LayoutGroup {
 public:
  HorizontalLayoutGroup() : LayoutGroup(false, {0, 0.5f}) {}
};

// Places its children from the top down.
class VerticalLayoutGroup : public LayoutGroup {
 public:
  VerticalLayoutGroup() : LayoutGroup(true, {0.5f, 1}) {}
};

// Cells of one size in rows from the top, as many in each as the width has room for. The alignment places the whole
// block; a last row that isn't full begins on the left.
class GridLayoutGroup : public LayoutGroup {
 public:
  GridLayoutGroup() : LayoutGroup(false, {0.5f, 1}) {}

  Vector2 CellSize() const { return cell; }
  void SetCellSize(Vector2 value) { Set(cell, value); }
  // The distances between a grid's columns and between its rows. If they aren't set, `Spacing` holds for both.
  Vector2 Gap() const { return gap.value_or(Vector2{Spacing(), Spacing()}); }
  void SetGap(Vector2 value) { Set(gap, std::optional(value)); }
  Vector2 ContentSize() const override;

 private:
  void Arrange() override;
  int Columns() const;
  Vector2 BlockSize(std::size_t cells) const;

  Vector2 cell{100, 100};
  std::optional<Vector2> gap;
};
