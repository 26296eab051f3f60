#pragma once

#include <memory>
#include <optional>
#include <string>

#include "base/collections/List.h"
#include "engine/scene/Object.h"
#include "engine/ui/ScrollView.h"
#include "framework/types/Range.h"
#include "framework/ui/listview/EngineUIWrapStrategy.h"

namespace Qel::UI::ListView {

// An object that shows one item after another.
class ISlot {
 public:
  virtual ~ISlot() = default;
  virtual Vector2 LocalPosition() const = 0;  // its upper left corner in the content
  virtual void SetLocalPosition(Vector2 value) = 0;
  virtual const std::string& DebugName() const = 0;
  virtual void SetDebugName(std::string value) = 0;
};

// Supplies a wrapper with slots and items.
class IEngineWrapConfig {
 public:
  virtual ~IEngineWrapConfig() = default;
  virtual Vector2 ItemSize() const = 0;
  virtual ISlot* BuildSlot(Object& holder) = 0;
  virtual void Fill(ISlot& slot, int index) = 0;
  virtual void Clear(ISlot& slot) = 0;
  virtual void NotifyActiveRange() = 0;  // scrolling has changed what is visible
};

// Turns the scroll view on its object into a list or grid of any number of items, with only as many slots as can be
// seen and one spare line.
class EngineUIItemWrapper : public Component {
 public:
  using Range = Types::Range;

  // Builds the slots, all empty. A further call, for another list, uses them again.
  void Init(std::shared_ptr<IEngineWrapConfig> config);

  int NumberOfVisibleSlots() const { return strategy->NumberOfVisibleSlots(); }
  int NumberOfVisiblePrimarySlots() const { return strategy->NumberOfVisiblePrimarySlots(); }
  int NumberOfVisibleSecondarySlots() const { return strategy->NumberOfVisibleSecondarySlots(); }

  const std::shared_ptr<IEngineWrapConfig>& Config() const { return config; }
  const Range& ActiveRange() const { return activeRange; }  // indexes that are visible
  const Range& TotalRange() const { return totalRange; }    // of the whole collection

  // The collection or the wanted range has changed: repositions all slots and scrolls there.
  void UpdateRanges(const Range& total, const Range& active);
  void Refill();  // items have changed in place
  void ScrollToIndex(int index, ScrollTarget target);

 private:
  void Fit();
  void OnMoved();
  void OnScrollBar(float value);
  void Place(ISlot& slot, int index, const char* prefix = "");
  void Bind(ISlot& slot, int index);
  void PlaceAll(bool jumps);
  void Jump();
  Range FindActiveRange() const;
  void TakeScrollBar();
  void UpdateScrollBar();

  std::shared_ptr<IEngineWrapConfig> config;
  std::optional<EngineUIWrapStrategy> strategy;
  Ref<ScrollView> scrollRect;
  Ref<ScrollBar> scrollbar;
  List<ISlot*> slots;
  List<ISlot*> idleSlots;  // that a smaller view has no use for
  Range activeRange = Range::Empty;
  Range totalRange = Range::Empty;
  bool isNotifying = false;  // during `NotifyActiveRange`; a call of `UpdateRanges` then moves no slots
  bool isUpdatingScrollBar = false;
  bool wasAtEnd = false;  // at the last movement
};

}  // namespace Qel::UI::ListView
