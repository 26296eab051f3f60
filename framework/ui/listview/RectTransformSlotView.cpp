/*
 * Completes an item's dimensions from its scroll view, pins slots to the upper left corner, and
 * passes fill and clear calls on to the slot and the callbacks.
 */
#include "framework/ui/listview/RectTransformSlotView.h"

#include "framework/ui/ViewHelper.h"
#include "framework/ui/listview/RectTransformListMapping.h"

namespace Qel::UI::ListView {

void RectTransformListMapping::Wake() {
  // Dimensions from the template win. Without them, a size of 80 in a vertical view 300 wide gives
  // 300 by 80.
  if (SlotAndItemDimensions->Length() > 1e-5f) return;
  const auto& scroll = *ItemWrapper->Get<ScrollView>();
  const Vector2 size = scroll.GetTransform().Size();
  SlotAndItemDimensions =
      scroll.horizontal ? Vector2{SlotAndItemSize, size.y} : Vector2{size.x, SlotAndItemSize};
}

void RectTransformSlotView::Wake() {
  GetTransform().SetAnchors({0, 1}, {0, 1});
  GetTransform().SetPivot({0, 1});
}

ISlot* RectTransformWrapConfig::BuildSlot(Object& holder) {
  Object& slot = ViewHelper::AddChild(&holder.transform, slotTemplate);
  auto* view = slot.Get<RectTransformSlotView>();
  return view ? view : slot.Add<RectTransformSlotView>();
}

void RectTransformWrapConfig::Fill(ISlot& slot, int index) {
  auto& view = static_cast<RectTransformSlotView&>(slot);
  // The slot is switched on before `onFill` runs, so the callback can still switch it off.
  view.Fill(index);
  onFill(view, index);
}

void RectTransformWrapConfig::Clear(ISlot& slot) {
  auto& view = static_cast<RectTransformSlotView&>(slot);
  onClear(view);
  view.Clear();
}

void RectTransformWrapConfig::NotifyActiveRange() { onActiveRangeChanged(); }

}  // namespace Qel::UI::ListView
