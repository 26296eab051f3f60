#pragma once

#include <string>

#include "backend/club/Player.h"

namespace Backend {

// A daily task is fulfilled and paid. Its texts are `textKey + ".title"` and `textKey + ".description"`.
struct TaskDone {
  Player player;
  std::string textKey;
  int coins;
  std::vector<int> cards;
};

}  // namespace Backend
