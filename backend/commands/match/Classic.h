#pragma once

#include "backend/commands/match/MatchTable.h"
#include "backend/rules/Lineup.h"

namespace Backend {

struct ClassicSetup {
  // Valid line-ups for this match. Without one, a person plays with his active line-up, and a computer player with one
  // that is as strong as his opponent's.
  std::array<std::optional<Rules::Lineup>, 2> lineups;
  std::optional<Strength> strength;   // in place of the computer player's own
  std::optional<std::uint32_t> seed;  // of the coin and the computer's moves
};

// Returns the uid of the match. Refuses if a player is busy or has no line-up.
//
//   StartClassicMatch({.players = {call.player, server.players.ComputerByLot(Strength::Rookie)},
//                      .occasion = Occasion::ChosenComputer});
std::string StartClassicMatch(MatchSetup match, const ClassicSetup& classic = {});

// Whoever beats a player with a crown takes it over. Strong computer players always have one.
bool WearsCrown(const Player& player);

}  // namespace Backend
