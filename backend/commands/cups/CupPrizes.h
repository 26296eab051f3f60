#pragma once

#include "backend/club/Player.h"
#include "backend/rules/CupTimetable.h"

// The lasting results of a cup: each person's place and prize, and the lobby that a win opens.
namespace Backend {

struct CupJoined {
  Player player;
  Rules::Fixture fixture;
};

void AddCupPrizes(GameServer& server);
void AwardCup(const Player& player, const Rules::Fixture& fixture, int rank);  // once; tells `CupEnded`
bool MayEnter(const Player& player, const Rules::CupLobby& lobby);

}  // namespace Backend
