#pragma once

#include <string>

#include "backend/club/Player.h"

// One question on one page.
namespace Backend {

inline constexpr int SurveyCoins = 100;

// Of his own copy of the page. The key in it lets anybody answer for him, and do nothing else.
std::string SurveyAddress(const Player& player, const std::string& locale);

struct SurveyAnswered {  // once for each person
  Player player;
};

}  // namespace Backend
