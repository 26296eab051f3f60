#pragma once

#include <algorithm>
#include <memory>

#include "base/signals/Signal.h"
#include "framework/models/EventCollection.h"
#include "framework/types/Range.h"

namespace Qel::UI::ListView {

class RangeCalc {
 public:
  using Range = Types::Range;

  static float PercentageOf(const Range& main, float size) {
    return main.Size() == 0 ? 0 : size / static_cast<float>(main.Size());
  }
  static bool IsAtEnd(const Range& main, const Range& inner) {
    return !main.IsEmpty() && !inner.IsEmpty() && inner.Maximum == main.Maximum;
  }
  // How far down the main range the middle of the inner one lies, 0 to 1.
  static float CenterAt(const Range& main, const Range& inner) {
    if (!main.IsValid() || !inner.IsValid() || inner.Minimum <= main.Minimum) return 0;
    if (inner.Maximum >= main.Maximum) return 1;
    return static_cast<float>(inner.Minimum + inner.Maximum) / 2 / static_cast<float>(main.Maximum);
  }
};

// The window of a collection that is bound to slots. It keeps its place when the collection changes: at the end it
// follows the end, elsewhere it stays with the first of its items that is still there.
template <class T>
class Ranger {
 public:
  using Range = Types::Range;
  using Items = Models::EventCollection<T>;

  Signal<> RangeChangeSignal;  // after every update of the window

  Ranger(std::shared_ptr<Items> collection, int defaultRangeSize, int chunkSize)
      : DefaultRangeSize(defaultRangeSize), ChunkSize(chunkSize), baseCollection(std::move(collection)) {
    baseCollection->ChangeSignal.AddListener(lifetime, this, &Ranger::OnChange);
    TotalRange = FindTotalRange();
    Reset();
  }

  int DefaultRangeSize;
  int ChunkSize;            // the window starts at multiples of it: whole lines
  bool KeepsStart = false;  // a window at the start stays there when items are inserted before it
  Range ActiveRange = Range::Empty;
  Range TotalRange = Range::Empty;

  void ActivateRange(const Range& range) { Update(range, false); }
  void Reset() { Update({0, DefaultRangeSize - 1}, false); }
  void Clear() {
    lifetime.End();
    baseCollection = nullptr;
    items.Clear();
  }

  Lifetime lifetime;

 private:
  Range FindTotalRange() const {
    return baseCollection->IsEmpty() ? Range::Empty : Range(0, baseCollection->Count() - 1);
  }

  void Update(const Range& target, bool keepsEnd) {
    if (target.IsEmpty() || TotalRange.IsEmpty()) {
      ActiveRange = Range::Empty;
      items.Clear();
    } else {
      int shift = ChunkSize > 1 ? -(target.Minimum % ChunkSize) : 0;
      if (ChunkSize > 1 && keepsEnd && target.Maximum + shift < TotalRange.Maximum) shift += ChunkSize;
      const auto clamped = [this](int index) {
        return std::clamp(index, TotalRange.Minimum, TotalRange.Maximum);
      };
      ActiveRange = {clamped(target.Minimum + shift), clamped(target.Maximum + shift)};
      items = baseCollection->Splice(ActiveRange.Minimum, ActiveRange.Size());
    }
    RangeChangeSignal.Dispatch();
  }

  void OnChange() {
    // A list that fits its view counts as being at its start, not at its end.
    const bool wasAtEnd = RangeCalc::IsAtEnd(TotalRange, ActiveRange) && ActiveRange.Minimum > 0;
    TotalRange = FindTotalRange();
    if (TotalRange.IsEmpty()) return Update(Range::Empty, false);
    if (ActiveRange.IsEmpty() || items.IsEmpty() || (KeepsStart && ActiveRange.Minimum == 0)) return Reset();
    if (wasAtEnd) return Update({TotalRange.Maximum - DefaultRangeSize + 1, TotalRange.Maximum}, true);
    for (const auto& item : List<std::shared_ptr<T>>(items)) {
      const int index = item ? FindIndex(item->uid()) : -1;
      if (index >= 0) return ShiftTo(index);
    }
    Reset();
  }

  int FindIndex(const std::string& uid) const {
    const auto& all = baseCollection->Items();
    const auto found =
        std::find_if(all.begin(), all.end(), [&](const auto& item) { return item && item->uid() == uid; });
    return found == all.end() ? -1 : static_cast<int>(found - all.begin());
  }

  void ShiftTo(int start) {
    const int size = std::max(ActiveRange.Size(), DefaultRangeSize);  // a short list has left room for more
    const int maximum = start + size - 1;
    if (maximum > TotalRange.Maximum) start = std::max(0, TotalRange.Maximum - size + 1);
    Update({start, maximum}, false);
  }

  std::shared_ptr<Items> baseCollection;
  List<std::shared_ptr<T>> items;  // of the window at its last update
};

}  // namespace Qel::UI::ListView
