#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/Value.h"

namespace Backend {

enum class Strength { Rookie, Regular, Champion };  // the weak, the medium and the strong computer
std::string_view NameOf(Strength strength);         // "rookie", "regular", "champion"

// One of 300 computer players, who are the same on every server. `players.Find(uid)` finds them too.
struct ComputerPlayer {
  std::string uid, name;
  std::string country;    // three letters
  std::string_view club;  // he owns each of its cards
  Strength strength;
  ValueDictionary emblem;
  int bestClassicLevel, rating;
};

// Clubs and strengths take turns: among the first 72 players is one of each club at each strength.
const std::vector<ComputerPlayer>& ComputerPlayers();
const ComputerPlayer* FindComputerPlayer(std::string_view uid);  // none for a person

}  // namespace Backend
