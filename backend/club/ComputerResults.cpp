#include "backend/club/ComputerResults.h"

#include <algorithm>

#include "backend/GameServer.h"
#include "backend/club/MatchPay.h"

namespace Backend {

namespace {

// By strength. All are percentages except the number of matches.
constexpr struct {
  int win, draw, cupPlace, mostMatchesADay;
} Chances[] = {{30, 20, 4, 2}, {48, 20, 8, 4}, {66, 17, 14, 7}};

// A number from 0 to 99 that depends only on the arguments.
int Lot(const ComputerPlayer& computer, Day day, int purpose, std::uint64_t match = 0) {
  std::uint64_t bits = (&computer - ComputerPlayers().data()) * 8 + purpose;
  bits = ((match << 48) + (bits << 32) + day.number) * 0x9E3779B97F4A7C15;
  bits = (bits ^ (bits >> 30)) * 0xBF58476D1CE4E5B9;
  bits = (bits ^ (bits >> 27)) * 0x94D049BB133111EB;
  return static_cast<int>((bits ^ (bits >> 31)) % 100);
}

// Strong computer players play so often that a person needs days to get ahead of them.
void AddMatches(Tally& tally, const ComputerPlayer& computer, Mode mode, Day day) {
  const auto& chance = Chances[static_cast<int>(computer.strength)];
  const int matches = 1 + Lot(computer, {}, 4) % chance.mostMatchesADay;
  for (int match = 0; match < matches; ++match) {
    const int lot = Lot(computer, day, static_cast<int>(mode), match);
    using enum Outcome;
    const Outcome outcome = lot < chance.win ? Win : lot < chance.win + chance.draw ? Draw : Loss;
    ++(outcome == Win ? tally.won : outcome == Draw ? tally.drawn : tally.lost);
    tally.xp = std::max(0, tally.xp + XpFor(mode, outcome));
  }
  tally.xpSince = day;
}

// Of four players who get a place in a cup, one comes first, one second, and two lose in the second round.
void AddCup(Tally& tally, const ComputerPlayer& computer, Day day) {
  if (Lot(computer, day, 2) >= Chances[static_cast<int>(computer.strength)].cupPlace) return;
  constexpr int Scores[] = {10, 5, 2, 2};
  const int place = Lot(computer, day, 3) % 4;
  tally.cupsFirst += place == 0;
  tally.cupsSecond += place == 1;
  tally.cupScore += Scores[place];
  tally.cupScoreSince = day;
}

}  // namespace

ComputerResults::ComputerResults(GameServer& server) : seasons(server.Feature<Seasons>()) {}

Tally ComputerResults::OfSeason(const ComputerPlayer& computer) const {
  Tally tally;
  for (Day day = seasons.Running().monday, today = seasons.Today(); day <= today; day = day + 1)
    AddMatches(tally, computer, Mode::Classic, day);
  return tally;
}

Tally ComputerResults::OfCareer(const ComputerPlayer& computer, Mode mode) {
  const Day first = seasons.First().monday, today = seasons.Today();
  Career& career = careers[{&computer, mode}];
  if (career.next < first || career.next > today + 1) career = {first, {}};
  for (; career.next <= today; career.next = career.next + 1) {
    AddMatches(career.tally, computer, mode, career.next);
    if (mode == Mode::Classic) AddCup(career.tally, computer, career.next);
  }
  Tally tally = career.tally;
  if (mode == Mode::Classic) tally.xp = OfSeason(computer).xp;
  return tally;
}

}  // namespace Backend
