#pragma once

#include <string>
#include <vector>

#include "backend/club/Player.h"

// Rewards beside the pay for matches. A popup congratulates the player on each.
//
//   Achieve(player, {.key = "task/2026-03-14/2", .type = "coin", .args = {title}, .coins = 40});
namespace Backend {

struct Pack;

struct Achievement {
  std::string key;  // each pays a player once
  std::string type;
  // The placeholders of the texts, as words or a `Phrase`. The second is a level or a division's icon.
  ValueList args;
  int coins = 0;
  std::vector<int> cards;
  const Pack* pack = nullptr;  // its cards are drawn when this is paid
  // These two are only shown. Other features have given them already.
  int score = 0;
  ValueDictionary emblemOption;  // {"layer", "option" {"uid", "colors"}}
  bool obtrusive = false;        // opens the large dialog, as cards always do
};

// Pays the achievement, posts its popup and tells `Achieved`. Returns false and does nothing if the key has paid
// before, or for a computer player. The caller decides whether `eventful` matters.
bool Achieve(const Player& player, const Achievement& achievement);

// Gives a prize on top of a match's pay. The result screen shows only the pay, so a popup tells of the prize, unless
// the server isn't `eventful`. False if the key has paid before.
bool Award(const Player& player, const Goods& prize, const Value& title);

struct Achieved {
  Player player;
  const Achievement& achievement;
};

// An achievement in one line of a list, in the reader's language.
std::string AchievementName(const Player& reader, const std::string& type, const ValueList& args);

}  // namespace Backend
