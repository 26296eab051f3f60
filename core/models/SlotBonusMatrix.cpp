/*
 * Looks up the bonus of a field slot and hashes the whole list of bonuses.
 */
#include "core/models/SlotBonusMatrix.h"

namespace Core::Models {

const SlotBonusMatrix SlotBonusMatrix::Empty;

int SlotBonusMatrix::BonusForSlot(int slotId) const {
  // Slot 1 reads entry 0. With 15 entries, slot 15 is the last known one; 0, 16 and negative
  // numbers get no bonus.
  const bool known = slotId > 0 && static_cast<std::size_t>(slotId) <= BonusPerFieldSlot.size();
  return known ? BonusPerFieldSlot[slotId - 1] : 0;
}

}  // namespace Core::Models

std::size_t std::hash<Core::Models::SlotBonusMatrix>::operator()(
    const Core::Models::SlotBonusMatrix& matrix) const noexcept {
  std::size_t hash = 17;
  // The order counts: bonuses 1, 0 give 16368, but 0, 1 give 16338.
  for (const int bonus : matrix.BonusPerFieldSlot) hash = hash * 31 + static_cast<std::size_t>(bonus);
  return hash;
}
