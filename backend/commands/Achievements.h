#pragma once

#include <string>
#include <vector>

#include "backend/club/Player.h"

// What a player earns beside the pay of his matches, and is congratulated on.
//
//   Achieve(player, {.key = "task/2026-03-14/2", .type = "coin", .args = {title}, .coins = 40});
namespace Backend {

struct Pack;

struct Achievement {
  std::string key;  // each pays a player once
  std::string type;
  // For the texts, in his language. A level and a division's icon are the second.
  std::vector<std::string> args;
  int coins = 0;
  std::vector<int> cards;
  const Pack* pack = nullptr;  // its cards are drawn now
  // These two are only shown: their owners have given them.
  int score = 0;
  ValueDictionary emblemOption;  // {"layer", "option" {"uid", "colors"}}
  bool obtrusive = false;        // the large dialog; cards get it anyway
};

// Pays it, posts its popup and tells `Achieved`. False, and nothing happens, when the key has paid before and for a
// computer player. Whether the server is eventful is the caller's question.
bool Achieve(const Player& player, const Achievement& achievement);

// For a prize beside the match's own pay, which is all that the result screen knows. Without popups it is only paid.
// False when its key has paid before.
bool Award(const Player& player, const Goods& prize, const std::string& title);

struct Achieved {
  Player player;
  const Achievement& achievement;
};

// One line for a list, in the reader's language.
std::string AchievementName(const Player& reader, const std::string& type,
                            const std::vector<std::string>& args);

}  // namespace Backend
