#pragma once

#include "backend/club/Player.h"

namespace Backend {

void PushConfig(const Player& player);  // when something that `DescribingConfig` adds has changed for him

}  // namespace Backend
