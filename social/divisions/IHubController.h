#pragma once

#include <optional>

#include "social/divisions/Models.h"

namespace Divisions::Controllers {

// Mirrors the latest answers, also between visits. A refusal reads as an empty answer.
class IHubController {
 public:
  // What is left out, the server chooses: the player's own division, the running season, his page.
  struct Request {
    std::optional<int> page;
    std::string division, season;
  };

  virtual ~IHubController() = default;
  Models::OverviewInfo Overview;
  Models::StandingsInfo Standings;
  virtual void RequestOverview() = 0;
  virtual void RequestStandings(const Request& request) = 0;
};

}  // namespace Divisions::Controllers
