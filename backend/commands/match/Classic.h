#pragma once

#include "backend/commands/match/MatchTable.h"
#include "backend/rules/Lineup.h"

namespace Backend {

struct ClassicSetup {
  // Valid ones, played as they are. Without one a person brings his active line-up, and a computer player one that is
  // a match for the other's.
  std::array<std::optional<Rules::Lineup>, 2> lineups;
  std::optional<Strength> strength;   // in place of the computer player's own
  std::optional<std::uint32_t> seed;  // of the coin and the computer's moves
};

// Gives the match's uid. Refuses when a player is busy or has no line-up.
//
//   StartClassicMatch({.players = {call.player, server.players.ComputerByLot(Strength::Rookie)},
//                      .occasion = Occasion::ChosenComputer});
std::string StartClassicMatch(MatchSetup match, const ClassicSetup& classic = {});

// Who has beaten a wearer last, and every champion among the computer players.
bool WearsCrown(const Player& player);

}  // namespace Backend
