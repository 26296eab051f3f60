#pragma once

#include <functional>
#include <vector>

namespace Core::Models {

// The bonus a card gets on each field slot of a line-up. Field slots count from 1; slot 0 is the goal.
class SlotBonusMatrix {
 public:
  SlotBonusMatrix() : BonusPerFieldSlot(15) {}
  explicit SlotBonusMatrix(std::vector<int> bonusPerFieldSlot)
      : BonusPerFieldSlot(std::move(bonusPerFieldSlot)) {}

  static const SlotBonusMatrix Empty;

  int BonusForSlot(int slotId) const;  // 0 for a slot without an entry
  bool operator==(const SlotBonusMatrix&) const = default;

  const std::vector<int> BonusPerFieldSlot;
};

}  // namespace Core::Models

template <>
struct std::hash<Core::Models::SlotBonusMatrix> {
  std::size_t operator()(const Core::Models::SlotBonusMatrix& matrix) const noexcept;
};
