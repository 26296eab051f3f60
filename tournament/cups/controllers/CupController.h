#pragma once

#include "framework/models/EventCollection.h"
#include "tournament/cups/controllers/CupMachine.h"

class Injector;

namespace Tournament::Controllers {

// Follows one cup, from `Init` to `CleanUp`, which drops the three shared models.
class ICupController {
 public:
  virtual ~ICupController() = default;
  Signal<> CupSurrenderSignal;    // the server has agreed
  Signal<> CupStateChangeSignal;  // after every message about the state
  CupMachine States;
  std::shared_ptr<Models::CupStats> CupStats = Make<Models::CupStats>();
  std::shared_ptr<Models::CupTree> CupTree = Make<Models::CupTree>();
  std::shared_ptr<Qel::Models::EventCollection<Models::CupMatchInfo>> CupMatches;
  bool RequireSurrenderToLeave = true;

  virtual void Init(const std::string& cupUid) = 0;
  virtual void Surrender() = 0;
  virtual void CleanUp() = 0;
};

// Holds the controller of the cup on the screen.
class ICupControllerRepository {
 public:
  virtual ~ICupControllerRepository() = default;
  std::shared_ptr<ICupController> CupController;                        // or none
  virtual void InitializeCupController(const std::string& cupUid) = 0;  // does nothing while there is one
  virtual void KillCupController() = 0;
};

// The cup screen calls it as it comes and goes. Who hears `CupReadySignal` finds the controller in the repository.
class ICupStartController {
 public:
  virtual ~ICupStartController() = default;
  Signal<> CupReadySignal, CupLeftSignal;
  virtual void StartCup(const std::string& cupUid) = 0;
  virtual void LeaveCup() = 0;
};

void Bind(Injector& injector);

}  // namespace Tournament::Controllers
