#pragma once

#include <map>

#include "backend/club/Seasons.h"

namespace Backend {

// What a computer player's results add up to.
struct Tally {
  int won = 0, drawn = 0, lost = 0;
  int xp = 0;
  int cupScore = 0, cupsFirst = 0, cupsSecond = 0;  // in classic
  Day xpSince, cupScoreSince;                       // when each has changed last
};

// `server.Feature<ComputerResults>()`: from the first season's first day on, each computer player has a few results a
// day in each mode, and now and then a place in a cup. The lot is a function of player and day, so nothing is stored,
// and a server that was off has nothing to catch up on.
class ComputerResults {
 public:
  explicit ComputerResults(GameServer& server);

  Tally OfSeason(const ComputerPlayer& computer) const;       // classic, in the running season
  Tally OfCareer(const ComputerPlayer& computer, Mode mode);  // its `xp` is the running season's in classic

 private:
  struct Career {
    Day next;  // the first day that isn't in it
    Tally tally;
  };

  const Seasons& seasons;
  std::map<std::pair<const ComputerPlayer*, Mode>, Career> careers;
};

}  // namespace Backend
