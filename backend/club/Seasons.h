#pragma once

#include <string>

#include "backend/Timers.h"
#include "backend/club/Player.h"

namespace Backend {

// "14 May", or in the format that another text gives.
std::string DayText(Day day, const std::string& language, const char* pattern = "seasons.day");

// A season is a week.
struct Season {
  Day monday;

  static Season Of(Day day) { return {day.Monday()}; }
  std::string Uid() const { return monday.Text(); }
  Day Sunday() const { return monday + 6; }

  Season operator+(int weeks) const { return {monday + 7 * weeks}; }
  auto operator<=>(const Season&) const = default;
};

// `server.Feature<Seasons>()`: tells `SeasonEnded` for each week, once and in order.
class Seasons {
 public:
  explicit Seasons(GameServer& server);

  Season First() const { return first; }  // in which this server was first started
  // Changes once `SeasonEnded` has been told. What is stored about it or a later one when the server starts is from a
  // time when the clock was ahead.
  Season Running() const { return running; }
  Day Today() const;  // limited to the running season

  // The name of a season, in the language of its reader.
  std::string Name(Season season, const Player& reader) const;  // "Season 12"
  static std::string Timespan(Season season, const Player& reader);
  static std::string LastDay(Season season, const Player& reader);

 private:
  void EndRunning();

  GameServer& server;
  Season first, running;
};

}  // namespace Backend
