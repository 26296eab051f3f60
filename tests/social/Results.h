#pragma once

#include "backend/GameServer.h"
#include "backend/Secrets.h"
#include "backend/club/MatchPay.h"

// Past matches of a player, for tests of something else.
namespace Results {

// With three goals to one.
inline void Win(const Backend::Player& player, const Backend::Player& other, int times = 1,
                Backend::MatchResult match = {}) {
  using Backend::Outcome;
  match.sides = {{{player, Outcome::Win, 3}, {other, Outcome::Loss, 1}}};
  for (int i = 0; i < times; ++i) {
    match.uid = Backend::RandomText(12);
    Backend::PayMatch(match);
  }
}

inline Backend::Player Computer(const Backend::Player& beside) {
  return {beside.Server(), Backend::ComputerPlayers()[0].uid};
}

}  // namespace Results
