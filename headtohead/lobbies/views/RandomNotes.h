#pragma once

#include "core/models/GameConfig.h"
#include "engine/scene/Object.h"

namespace Lobbies::Views {

// The two notes on a match with drawn cards: the classic mode is only worth naming where there is another.
inline void ShowRandomNotes(Object& withClassic, Object& withoutClassic, const std::string& gameType,
                            const Core::Models::GameConfig& config) {
  const bool isRandom = gameType == "pick_from_random";
  const bool hasSecondMode =
      config.evolution()->enabled() || config.head_to_head()->enabled() || config.reality()->enabled();
  withClassic.SetActive(isRandom && hasSecondMode);
  withoutClassic.SetActive(isRandom && !hasSecondMode);
}

}  // namespace Lobbies::Views
