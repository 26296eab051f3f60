#pragma once

#include "framework/models/EventModel.h"

namespace Core::Models {

// The own player's standing in a lobby.
class UserRelatedInfo : public Qel::Models::EventModel {
 public:
  int lineup_card_sum() const { return Val("lineup_card_sum", -1); }
  int elo_score() const { return Val("elo_score", -1); }
  bool can_challenge() const { return Val("can_challenge", false); }
  bool IsValid() const { return elo_score() != -1 && lineup_card_sum() != -1; }
};

}  // namespace Core::Models
