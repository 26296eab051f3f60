#pragma once

#include <optional>
#include <span>
#include <string_view>
#include <vector>

#include "backend/club/Seasons.h"

// Tables of the divisions, which last a season, and the rankings.
namespace Backend {

struct Division {
  static constexpr int Places = 20;  // the last division has room for everybody else

  static std::span<const Division> All();             // from the top
  static const Division* Find(std::string_view uid);  // or none
  static const Division& Last() { return All().back(); }
  ValueDictionary Title() const;  // a `Phrase`
  std::string Name(const Player& reader) const;

  std::string_view uid;  // and icon: "first", "second_2", "last"
  int level;
  int number;  // within its level, from 1
};

// A row of a division's table.
struct Standing {
  Player player;
  const Division* division;
  const Division* next;  // where he goes, or would if the season ended now
  int rank = 0;          // 0 without experience
  int xp = 0, won = 0, drawn = 0, lost = 0;

  bool Rises() const { return next->level < division->level; }
  bool Drops() const { return next->level > division->level; }
};

// Crowns for a season. The crown that changes hands in a match is another one, see `WearsCrown`.
struct Crowns {
  bool classic = false;  // he has won his division
  bool headToHead = false;
};

// An event, told during `SeasonEnded`, when everybody has been moved and paid. Classic experience isn't reset yet.
struct SeasonClosed {
  Season season;
  std::vector<Standing> people;  // the persons who stood in a division
  std::optional<Player> winner;  // of the first division
};

const Division* DivisionOf(const Player& player);  // none before a person's first classic match
const Division* DivisionOf(const Player& player, Season season);  // none when he stood in none
Crowns CrownsOf(const Player& player, Season season);
int DivisionsWon(const Player& player);
std::vector<Standing> TableOf(GameServer& server, const Division& division, Season season);

// The player's rank by classic experience. Without any, it is the number of players.
int RankOf(const Player& player);

}  // namespace Backend
