/*
 * Shows a list of any length with a ring of slots that are moved and refilled as the view scrolls.
 * `Init` has to come first, since it creates the `strategy` that supplies the geometry. Scrolling
 * arrives in `OnMoved`, which wraps slots around and tells the config about a new visible range.
 * Changes of the collection arrive in `UpdateRanges`, which normally places all slots anew. Both
 * finish by updating the scroll bar, whose own changes come back through `OnScrollBar`.
 */
#include "framework/ui/listview/EngineUIItemWrapper.h"

#include <algorithm>
#include <limits>

#include "base/Maths.h"
#include "engine/scene/Scene.h"

namespace Qel::UI::ListView {

void EngineUIItemWrapper::Init(std::shared_ptr<IEngineWrapConfig> supplier) {
  config = std::move(supplier);
  activeRange = totalRange = Range::Empty;
  wasAtEnd = false;
  scrollRect = Get<ScrollView>();
  ScrollView& scroll = *scrollRect;
  scroll.inertia = true;
  scroll.decelerationRate = 0.135f;
  scroll.elasticity = 0.1f;
  scroll.movement = ScrollView::Movement::Elastic;
  (scroll.horizontal ? scroll.vertical : scroll.horizontal) = false;
  if (!scroll.Content()) {
    Object& content = GetObject().GetScene().Create("Content", &GetObject());
    content.SetSiblingIndex(0);  // a scroll bar lies above it
    scroll.SetContent(&content);
  }
  strategy.emplace(scroll, config->ItemSize(), scroll.horizontal);
  TakeScrollBar();
  scroll.Content()->SetAnchors({0, 1}, {0, 1});
  scroll.Content()->SetPivot({0, 1});
  scroll.Content()->SetSize(strategy->ContentSize(0));
  Fit();
  scroll.Moved.AddListener(lifetime, this, &EngineUIItemWrapper::OnMoved);
}

// As many slots as the view needs. A window that the player makes larger shows more lines.
void EngineUIItemWrapper::Fit() {
  if (!strategy->FitsView()) strategy.emplace(*scrollRect, config->ItemSize(), scrollRect->horizontal);
  while (slots.Count() > strategy->NumberOfSlots()) {
    config->Clear(*slots.Last());
    idleSlots.Add(slots.Last());
    slots.RemoveAt(slots.Count() - 1);
  }
  while (slots.Count() < strategy->NumberOfSlots()) {
    ISlot* const slot =
        idleSlots.IsEmpty() ? config->BuildSlot(scrollRect->Content()->GetObject()) : idleSlots.Last();
    if (!idleSlots.IsEmpty()) idleSlots.RemoveAt(idleSlots.Count() - 1);
    // Placed before it is added, so the count is its own index: after 4 slots the new one gets
    // index 4.
    Place(*slot, slots.Count());
    slots.Add(slot);
    config->Clear(*slot);
  }
}

void EngineUIItemWrapper::Place(ISlot& slot, int index, const char* prefix) {
  slot.SetLocalPosition(strategy->IndexToPosition(index));
  slot.SetDebugName(prefix + std::to_string(index));
}

// An index outside the list is normal for a spare slot, which is then emptied.
void EngineUIItemWrapper::Bind(ISlot& slot, int index) {
  if (totalRange.ContainsValue(index)) {
    config->Fill(slot, index);
  } else {
    config->Clear(slot);
  }
}

void EngineUIItemWrapper::OnMoved() {
  if (!strategy) return;  // its screen slides in before it has been given a list
  if (!strategy->FitsView()) {
    Fit();
    scrollRect->Content()->SetSize(strategy->ContentSize(totalRange.Size()));
    PlaceAll(false);
  }
  strategy->UpdateScrollDirection();
  // `Jump` reads this later, when the content may already have another size.
  wasAtEnd = strategy->IsAtEnd();
  for (ISlot* slot : slots) {
    Vector2 position = slot->LocalPosition();
    if (!strategy->NeedsWrap(position)) continue;
    // After a long jump a slot may have to move by several lengths of the ring.
    while (strategy->NeedsWrap(position)) position = strategy->NewPosition(position);
    const int index = strategy->PositionToIndex(position);
    slot->SetLocalPosition(position);
    slot->SetDebugName(std::to_string(index));
    Bind(*slot, index);
  }
  const Range visible = FindActiveRange();
  if (visible != activeRange) {
    // Stored before the config is told, so that it reads the new range, and a call of
    // `UpdateRanges` from there is not overwritten.
    activeRange = visible;
    isNotifying = true;
    config->NotifyActiveRange();
    isNotifying = false;
  }
  UpdateScrollBar();
}

EngineUIItemWrapper::Range EngineUIItemWrapper::FindActiveRange() const {
  // Starts inverted: without a visible item `lower` stays above `upper` and the result is empty.
  // Visible items 4 to 9 give Range(4, 9).
  int lower = std::numeric_limits<int>::max(), upper = std::numeric_limits<int>::min();
  for (const ISlot* slot : slots) {
    const int index = strategy->PositionToIndex(slot->LocalPosition());
    if (!totalRange.ContainsValue(index) || !strategy->IsInVisibleRange(slot->LocalPosition())) continue;
    lower = std::min(lower, index);
    upper = std::max(upper, index);
  }
  return lower <= upper ? Range(lower, upper) : Range::Empty;
}

void EngineUIItemWrapper::UpdateRanges(const Range& total, const Range& active) {
  const auto startOf = [this](const Range& range) {
    return strategy->IndexToScrolled(range.Minimum, ScrollTarget::Start);
  };
  // Has to be computed before `activeRange` is overwritten. It compares scroll offsets, not
  // indexes, so ranges that start at the same offset cause no jump.
  const bool startsElsewhere = startOf(activeRange) != startOf(active);
  activeRange = active;
  totalRange = total;
  scrollRect->Content()->SetSize(strategy->ContentSize(total.Size()));
  if (!isNotifying) PlaceAll(startsElsewhere);
  UpdateScrollBar();
}

// The sort puts visible slots first, each group by index. They are then dealt out in that order,
// first to the wanted range, then as spares. `activeRange` holds the wanted range on entry and the
// range really seen on return.
void EngineUIItemWrapper::PlaceAll(bool jumps) {
  // Visible slots keep their lines. Otherwise the focus or a pressed button would move to another item.
  std::ranges::stable_sort(slots, {}, [this](const ISlot* slot) {
    const Vector2 position = slot->LocalPosition();
    return std::pair(!strategy->IsInVisibleRange(position), strategy->PositionToIndex(position));
  });
  int next = 0;
  for (; next < std::min(activeRange.Size(), slots.Count()); ++next) {
    Place(*slots[next], activeRange.Minimum + next);
    Bind(*slots[next], activeRange.Minimum + next);
  }
  // Spare slots follow the visible ones, or precede them at the end of the list. All slots together leave no gap:
  // otherwise two of them would get the same position when they wrap around.
  const bool isEmpty = totalRange.IsEmpty() || activeRange.IsEmpty();
  // The number of indexes free in front, used only at the end of the list. With items 0 to 19 and
  // 16 to 19 wanted it is 16, so spares take 15, 14 and so on. With 4 to 7 wanted it is 0 and they
  // take 8, 9 and so on.
  const int before = activeRange.Maximum >= totalRange.Maximum ? activeRange.Minimum : 0;
  for (int spare = 0; next < slots.Count(); ++spare, ++next) {
    // In a short list the indexes in front can run out: with items 0 to 3, 2 to 3 wanted and 6
    // slots, the spares take 1 and 0, then 4 and 5, which `Bind` leaves empty.
    const int index = isEmpty          ? next
                      : spare < before ? activeRange.Minimum - 1 - spare
                                       : activeRange.Maximum + 1 + spare - before;
    Place(*slots[next], index, "F");
    Bind(*slots[next], index);
  }
  // `Jump` reads the wanted range, so it has to run before the next line replaces that range.
  if (jumps) Jump();
  activeRange = FindActiveRange();
}

void EngineUIItemWrapper::Jump() {
  // A list with fewer items than slots goes back to its start: 5 items on 6 slots scroll to index
  // 0, whatever range is wanted.
  const bool isLong = !totalRange.IsEmpty() && !activeRange.IsEmpty() && totalRange.Size() >= slots.Count();
  if (!isLong) return ScrollToIndex(0, ScrollTarget::Start);
  if (wasAtEnd) return ScrollToIndex(activeRange.Maximum, ScrollTarget::End);
  ScrollToIndex(activeRange.Minimum, ScrollTarget::Start);
}

void EngineUIItemWrapper::Refill() {
  for (ISlot* slot : slots) Bind(*slot, strategy->PositionToIndex(slot->LocalPosition()));
  activeRange = FindActiveRange();
  UpdateScrollBar();
}

void EngineUIItemWrapper::ScrollToIndex(int index, ScrollTarget target) {
  strategy->ScrollTo(strategy->IndexToScrolled(index, target));
}

// Only the wrapper drives the bar from now on: it knows the whole list.
void EngineUIItemWrapper::TakeScrollBar() {
  ScrollView& scroll = *scrollRect;
  if (scrollbar) return UpdateScrollBar();  // a former collection has taken it
  scrollbar = scroll.horizontal ? scroll.HorizontalBar() : scroll.VerticalBar();
  if (!scrollbar) return;
  if (scroll.horizontal) {
    scroll.SetHorizontalBar(nullptr);
  } else {
    scroll.SetVerticalBar(nullptr);
  }
  scrollbar->SetDirection(strategy->ScrollbarDirection());
  scrollbar->Changed.AddListener(lifetime, this, &EngineUIItemWrapper::OnScrollBar);
  UpdateScrollBar();
}

void EngineUIItemWrapper::UpdateScrollBar() {
  if (!scrollbar) return;
  const bool isShown = strategy->NeedsScrollbar(totalRange.Size()) && !activeRange.IsEmpty();
  // With 10 visible slots and 40 items `seen` is 0.25 and the bar's size 0.05 + 0.225 = 0.275. A
  // shown bar stays between 0.05 and 0.95. The check for an empty list avoids a division by zero.
  const float seen = totalRange.IsEmpty() ? 0
                                          : Clamp01(static_cast<float>(strategy->NumberOfVisibleSlots()) /
                                                    static_cast<float>(totalRange.Size()));
  // Setting the bar may raise `Changed`; the flag keeps `OnScrollBar` from scrolling the view in
  // response.
  isUpdatingScrollBar = true;
  scrollbar->SetSize(isShown ? 0.05f + 0.9f * seen : 0);
  scrollbar->Set(strategy->ScrollValue());
  scrollbar->GetObject().SetActive(isShown);
  isUpdatingScrollBar = false;
}

void EngineUIItemWrapper::OnScrollBar(float value) {
  if (!isUpdatingScrollBar) strategy->ScrollTo(strategy->ScrollValueToScrolled(value));
}

}  // namespace Qel::UI::ListView
