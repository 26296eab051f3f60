#pragma once

#include <optional>
#include <string>
#include <vector>

#include "backend/club/Player.h"

namespace Backend {

// A daily task is fulfilled and paid. Its texts are `textKey + ".title"` and `textKey + ".description"`.
struct TaskDone {
  Player player;
  std::string textKey;
  int coins;
  std::vector<int> cards;
};

// What a task or challenge pays, as messages describe it.
inline ValueDictionary RewardOf(int coins, const std::vector<int>& cards) {
  return {{"coins", coins}, {"cards", cards}};
}

// The mode in which he has matches with friends left to play for the weekly challenge.
std::optional<Mode> ModeOfMatchesWithFriends(const Player& player);

}  // namespace Backend
