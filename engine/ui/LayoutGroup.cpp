/*
 * Measures the active children of a group and places them in a row, a column or a grid. `ItemsOf`
 * decides which children take part and with what size. `ContentSize` and `Arrange` both start from
 * it, so the size a group reports agrees with the way it places things. Places are worked out as
 * lower left corners with y pointing up, and `Put` turns them into positions of the pivot.
 */
#include "engine/ui/LayoutGroup.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/Object.h"
#include "engine/templates/Values.h"
#include "engine/ui/LayoutElement.h"

namespace {

// Along the direction of a group, and across.
float& Along(Vector2& size, bool isColumn) { return isColumn ? size.y : size.x; }
// Both return a reference into `size`, so that they can be assigned to as well.
float& Across(Vector2& size, bool isColumn) { return isColumn ? size.x : size.y; }

struct Item {
  Transform* transform;
  Vector2 size;
  float stretch;
};

// Children that are inactive or ignored are left out entirely, so they take up no spacing either.
// A disabled `LayoutElement` counts as none.
std::vector<Item> ItemsOf(const Object& object, bool isColumn) {
  std::vector<Item> items;
  for (Object* child : object.Children()) {
    if (!child->ActiveSelf()) continue;
    Item item{&child->transform, child->transform.Size(), 0};
    const auto* element = child->Get<LayoutElement>();
    if (element && element->Enabled()) {
      if (element->IsIgnored()) continue;
      item.stretch = element->Stretch();
      // What stretches starts from nothing each time, or it could never shrink again.
      if (item.stretch > 0) Along(item.size, isColumn) = 0;
    }
    items.push_back(item);
  }
  return items;
}

// Sums the sizes along the group and takes the largest across. Spacing lies only between items:
// widths of 50 and 30 with a spacing of 10 give 90.
Vector2 SizeOf(const std::vector<Item>& items, float spacing, bool isColumn) {
  Vector2 total;
  for (Item item : items) {
    Along(total, isColumn) += Along(item.size, isColumn);
    Across(total, isColumn) = std::max(Across(total, isColumn), Across(item.size, isColumn));
  }
  if (!items.empty()) Along(total, isColumn) += spacing * static_cast<float>(items.size() - 1);
  return total;
}

// The children's own anchors stay; only what differs is written.
void Put(Transform& transform, Vector2 corner, Vector2 size) {
  if (transform.Size() != size) transform.SetSize(size);
  const Vector3 now = transform.LocalPosition();
  // A corner at 10 with a width of 100 and a pivot of 0.5 gives the position 60.
  const Vector2 position = corner + transform.Pivot() * size;
  if (std::abs(now.x - position.x) + std::abs(now.y - position.y) > 1e-3f)
    transform.SetLocalPosition({position.x, position.y, now.z});
}

}  // namespace

// Any space selects the form with four numbers, so a single number must stand without one before
// or after it.
void ReadValue(std::string_view text, Padding& value) {
  if (text.find(' ') == text.npos) {
    float all = 0;
    ReadValue(text, all);
    value = {all, all, all, all};
  } else {
    Vector4 sides;
    ReadValue(text, sides);
    value = {sides.x, sides.y, sides.z, sides.w};
  }
}

// Children that stretch count as 0 along the group's direction, whatever size they have at the
// moment.
Vector2 LayoutGroup::ContentSize() const {
  return SizeOf(ItemsOf(GetObject(), isColumn), spacing, isColumn) +
         Vector2{padding.left + padding.right, padding.top + padding.bottom};
}

void LayoutGroup::Arrange() {
  std::vector<Item> items = ItemsOf(GetObject(), isColumn);
  if (reversed) std::reverse(items.begin(), items.end());
  const Rect rect = GetTransform().LocalRect();
  const Vector2 corner = rect.Corner() + Vector2{padding.left, padding.bottom};
  Vector2 inner = rect.Size() - Vector2{padding.left + padding.right, padding.top + padding.bottom};

  Vector2 total = SizeOf(items, spacing, isColumn);
  // Negative if the children don't fit. Then nothing stretches, and the alignment decides on which
  // side they stick out.
  float room = Along(inner, isColumn) - Along(total, isColumn);
  float shares = 0;
  for (const Item& item : items) shares += item.stretch;
  if (shares > 0 && room > 0) {
    // With a room of 90, stretches of 1 and 2 get 30 and 60. That uses up the room, so the
    // alignment has no effect along the group.
    for (Item& item : items) Along(item.size, isColumn) += room * item.stretch / shares;
    room = 0;
  }

  // A row starts at its left edge and goes up in x, a column starts at its top edge and goes down
  // in y. In a column 100 high with 60 used, an alignment of 1 starts at 100, and 0 starts at 60,
  // so that the last child ends at 0.
  float along = isColumn ? inner.y - room * (1 - alignment.y) : room * alignment.x;
  for (Item& item : items) {
    if (stretchesAcross) Across(item.size, isColumn) = Across(inner, isColumn);
    // Taken after the stretch across, so a child that fills the group isn't moved. Only the part
    // across the group is used.
    const Vector2 left = (inner - item.size) * alignment;
    if (isColumn) {
      along -= item.size.y;
      Put(*item.transform, corner + Vector2{left.x, along}, item.size);
      along -= spacing;
    } else {
      Put(*item.transform, corner + Vector2{along, left.y}, item.size);
      along += item.size.x + spacing;
    }
  }
}

int GridLayoutGroup::Columns() const {
  const float width = GetTransform().Width() - GetPadding().left - GetPadding().right;
  // A row of n cells has n - 1 gaps, so one gap is added to the width before dividing: 320 with
  // cells of 100 and gaps of 10 gives 330 / 110 = 3. The 0.01 keeps rounding errors from costing a
  // column. There is at least one column, because others divide by this number.
  return std::max(1, static_cast<int>((width + Gap().x + 0.01f) / std::max(1.0f, cell.x + Gap().x)));
}

Vector2 GridLayoutGroup::BlockSize(std::size_t cells) const {
  // Rounds up: 7 cells in 3 columns need (7 + 2) / 3 = 3 rows. The width is that of all columns,
  // even if there are fewer cells than columns.
  const int columns = Columns(), rows = (static_cast<int>(cells) + columns - 1) / columns;
  return rows == 0 ? Vector2()
                   : Vector2{static_cast<float>(columns), static_cast<float>(rows)} * (cell + Gap()) - Gap();
}

Vector2 GridLayoutGroup::ContentSize() const {
  const Padding& around = GetPadding();
  return BlockSize(ItemsOf(GetObject(), false).size()) +
         Vector2{around.left + around.right, around.top + around.bottom};
}

void GridLayoutGroup::Arrange() {
  // Only the number and order of the children matter here; each gets the cell's size instead of
  // its own.
  const std::vector<Item> items = ItemsOf(GetObject(), false);
  const Rect rect = GetTransform().LocalRect();
  const Vector2 block = BlockSize(items.size());
  const Vector2 corner = rect.Corner() + Vector2{GetPadding().left, GetPadding().bottom} +
                         (rect.Size() - ContentSize()) * Alignment();
  const int columns = Columns();
  for (int i = 0; i < std::ssize(items); ++i) {
    // Counts rightwards and down from the upper left cell, while `corner` is the lower left of the
    // block. With 3 rows of 100 and gaps of 10 the block is 320 high, and the rows stand at 220,
    // 110 and 0.
    const Vector2 way =
        Vector2{static_cast<float>(i % columns), static_cast<float>(i / columns)} * (cell + Gap());
    Put(*items[i].transform, corner + Vector2{way.x, block.y - cell.y - way.y}, cell);
  }
}
