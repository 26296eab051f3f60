#pragma once

#include <map>

#include "backend/club/Seasons.h"

namespace Backend {

// A player's results, added up.
struct Tally {
  int won = 0, drawn = 0, lost = 0;
  int xp = 0;
  int cupScore = 0, cupsFirst = 0, cupsSecond = 0;  // in classic
  Day xpSince, cupScoreSince;                       // the days of their latest changes
};

// `server.Feature<ComputerResults>()` invents results for computer players: from the first season on, a few matches a
// day in each mode, and now and then a place in a cup. They depend only on the player and the day, so nothing is
// stored, and a server that was off has nothing to catch up on.
class ComputerResults {
 public:
  explicit ComputerResults(GameServer& server);

  Tally OfSeason(const ComputerPlayer& computer) const;       // classic, in the running season
  Tally OfCareer(const ComputerPlayer& computer, Mode mode);  // classic `xp` is only the running season's

 private:
  struct Career {
    Day next;  // the first day that isn't counted yet
    Tally tally;
  };

  const Seasons& seasons;
  std::map<std::pair<const ComputerPlayer*, Mode>, Career> careers;
};

}  // namespace Backend
