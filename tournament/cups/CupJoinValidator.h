#pragma once

#include "tournament/cups/models/Cup.h"

namespace Tournament::Services {

// Whether a player can join a cup. A cup that hasn't opened yet counts as full.
enum class CupJoinState { CupJoinable, CupFull, CupRestrictionViolation, CupTypeNotSupported };

class CupJoinValidator {
 public:
  CupJoinState EvalCupState(const Models::Cup& cup) const {
    using enum CupJoinState;
    if (!cup.IsAvailableOnMobile()) return CupTypeNotSupported;
    if (!cup.open()) return CupFull;
    return cup.restriction_fulfillment()->fulfilled() ? CupJoinable : CupRestrictionViolation;
  }
  bool CanJoinCup(const Models::Cup& cup) const { return EvalCupState(cup) == CupJoinState::CupJoinable; }
};

}  // namespace Tournament::Services
