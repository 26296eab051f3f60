/*
 * Connects a collection of models to the recycled slots of a scroll view. Ranges travel both ways:
 * a change of the collection moves the ranger's window, which is passed to the item wrapper, and
 * when the wrapper reports a range of its own, that goes back to the ranger. The wrapper's calls
 * to fill or clear a slot arrive through the config's callbacks and end at the item view in that
 * slot.
 */
#pragma once

#include <memory>

#include "base/Errors.h"
#include "engine/mediation/Mapped.h"
#include "framework/ui/listview/Ranger.h"
#include "framework/ui/listview/RectTransformListMapping.h"
#include "framework/ui/listview/RectTransformSlotView.h"

namespace Qel::UI::ListView {

// Draws one item in a slot.
template <class T>
class RectTransformItemView : public Mediation::View {
 public:
  virtual void Fill(const std::shared_ptr<T>& model, int index) = 0;
  // May reach a view that has never been filled, since clearing a slot adds the view if there is
  // none.
  virtual void Clear() = 0;
};

// The base of every scrolling list or grid of models. A list says which view draws an item, and shows a collection:
//
//   class LobbyListView : public RectTransformListView<Lobby> {
//     RectTransformItemView<Lobby>* AddItemView(RectTransformSlotView& slot) override {
//       return slot.GetObject().Add<LobbyItemView>();
//     }
//   };
//   list->InitCollection(lobbies);
//
// It follows its collection until `CleanUp` or its end. Slots that leave the view are used again for other items.
template <class T>
class RectTransformListView : public Qel::Mediation::Mapped<RectTransformListMapping> {
 public:
  using Items = Models::EventCollection<T>;

  std::shared_ptr<Items> Collection;

  virtual void InitCollection(std::shared_ptr<Items> collection) {
    if (!Get<RectTransformListMapping>())
      throw InvalidOperationError("RectTransformListView is missing a RectTransformListMapping");
    Collection = std::move(collection);
    const auto config =
        std::make_shared<RectTransformWrapConfig>(ui->SlotAndItemDimensions, ui->SlotAndItemPrefab);
    config->onFill = {this, &RectTransformListView::OnSlotFill};
    config->onClear = {this, &RectTransformListView::OnSlotClear};
    config->onActiveRangeChanged = {this, &RectTransformListView::OnActiveRangeChanged};
    ui->ItemWrapper->Init(config);
    // Comes after `Init`, since the window's size and chunk are the wrapper's slot counts.
    ranger = std::make_unique<Ranger<T>>(Collection, ui->ItemWrapper->NumberOfVisibleSlots(),
                                         ui->ItemWrapper->NumberOfVisibleSecondarySlots());
    ranger->KeepsStart = ui->KeepsStart;
    ranger->RangeChangeSignal.AddListener(lifetime, this, &RectTransformListView::OnRangeChange);
    // The ranger has set its first window in its constructor, before the listener was there, so
    // this first update is passed on by hand.
    OnRangeChange();
  }
  virtual void CleanUp() {
    if (ranger) ranger->Clear();
    ranger = nullptr;
  }
  virtual void Refill() { ui->ItemWrapper->Refill(); }  // items have changed in place
  virtual void ScrollBack() { ui->ItemWrapper->ScrollToIndex(0, ScrollTarget::Start); }

  void OnDestroy() override {
    CleanUp();
    View::OnDestroy();
  }

 protected:
  virtual RectTransformItemView<T>* AddItemView(RectTransformSlotView& slot) = 0;

  virtual void OnSlotFill(RectTransformSlotView& slot, int index) {
    RectTransformItemView<T>& view = ItemViewOf(slot);
    if (const auto item = (*Collection)[index]) return view.Fill(item, index);
    // The config has already switched the slot on, so an index without a model has to switch it
    // off again.
    slot.Clear();
    view.Clear();
  }
  virtual void OnSlotClear(RectTransformSlotView& slot) { ItemViewOf(slot).Clear(); }
  virtual void OnActiveRangeChanged() {
    // There is no ranger until `InitCollection` has made one, nor after `CleanUp`.
    if (!ranger) return;
    const auto& wrapper = *ui->ItemWrapper;
    // Both sizes are set before the range, because activating it aligns the start to `ChunkSize`:
    // with 3 items per line, a start of 7 becomes 6.
    ranger->DefaultRangeSize = wrapper.NumberOfVisibleSlots();
    ranger->ChunkSize = wrapper.NumberOfVisibleSecondarySlots();
    ranger->ActivateRange(wrapper.ActiveRange());
  }
  virtual void UpdateCollection(bool isEmpty) {
    if (const auto& indicator = ui->EmptyCollectionIndicator) indicator->SetActive(isEmpty);
  }

 private:
  void OnRangeChange() {
    const bool isEmpty = Collection->IsEmpty();
    const Types::Range empty = Types::Range::Empty;
    ui->ItemWrapper->UpdateRanges(isEmpty ? empty : ranger->TotalRange,
                                  isEmpty ? empty : ranger->ActiveRange);
    UpdateCollection(isEmpty);
  }

  RectTransformItemView<T>& ItemViewOf(RectTransformSlotView& slot) {
    auto* view = slot.Get<RectTransformItemView<T>>();
    // A view found on the slot is used again, so a template that brings its own doesn't need
    // `AddItemView`. That method must not return null, as its result is dereferenced.
    return view ? *view : *AddItemView(slot);
  }

  std::unique_ptr<Ranger<T>> ranger;
};

}  // namespace Qel::UI::ListView
