#pragma once

#include <string>

#include "backend/club/Player.h"

// A survey: one question on a web page.
namespace Backend {

inline constexpr int SurveyCoins = 100;

// The address of the player's own copy of the page. Whoever has it can answer for him, but do nothing else.
std::string SurveyAddress(const Player& player, const std::string& locale);

struct SurveyAnswered {  // once for each person
  Player player;
};

}  // namespace Backend
