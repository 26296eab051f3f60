#pragma once

#include <string>

#include "core/models/Card.h"

namespace Core::Models {

// A slot of a line-up. The bench takes any card.
class Slot {
 public:
  class AcceptsAllSlot;

  Slot(int index, std::string positionType) : Index(index), PositionType(std::move(positionType)) {}
  virtual ~Slot() = default;
  virtual bool Accepts(const Card* card) const {
    return card && (PositionType == Models::PositionType::SUBSITUTION || card->HasPosition(PositionType));
  }

  int Index;
  std::string PositionType;  // a letter
};

class Slot::AcceptsAllSlot : public Slot {
 public:
  using Slot::Slot;
  bool Accepts(const Card* card) const override { return card; }
};

}  // namespace Core::Models
