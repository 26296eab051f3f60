#pragma once

#include <memory>

#include "base/signals/Signal.h"
#include "core/models/GameConfig.h"

namespace Tournament {

class IEntry {
 public:
  virtual ~IEntry() = default;
  virtual void EnterTournament(const std::shared_ptr<Core::Models::Config::CupsLobbyConfig>& lobby) = 0;
};

namespace Controllers {

// When the next cups begin.
class ICupsSummaryController {
 public:
  virtual ~ICupsSummaryController() = default;
  virtual void GetCupsSummary() = 0;  // asks the server
  Signal<> SummaryChangeSignal;
  virtual int NextCupInSec() const = 0;  // of all lobbies; -1 = none

  // The countdowns that boxes show. Whoever keeps the home screen fresh counts them down.
  Signal<> CountdownChangeSignal;
  virtual void SetCountdown(int seconds) = 0;
  virtual int CountdownForLobby(const Core::Models::Config::CupsLobbyConfig& lobby) const = 0;  // -1 = no cup
  // The countdown of the lobby that the player can enter and whose cup begins first.
  virtual int MinCountdownClassic() const = 0;
  virtual int MinCountdownEvolution() const = 0;
};

}  // namespace Controllers
}  // namespace Tournament
