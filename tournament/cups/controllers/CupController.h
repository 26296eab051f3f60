#pragma once

#include "base/signals/Listeners.h"
#include "core/controllers/base/ApiController.h"
#include "core/controllers/base/ListController.h"
#include "framework/notifications/Notifier.h"
#include "tournament/cups/controllers/CupMachine.h"

namespace Tournament::Controllers {

// Follows one cup, from `Init` to `CleanUp`; the three mirrors are gone after that.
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

class CupController : public Core::Controllers::Base::ScopedApiController, public ICupController {
 public:
  void Init(const std::string& cupUid) override;
  void Surrender() override;
  void CleanUp() override;

 private:
  void OnState(const Qel::Remote::ServerEvent& event);
  void OnStats(const Qel::Remote::ServerEvent& event);
  void OnTree(const Qel::Remote::ServerEvent& event);
  void OnSurrender(const Qel::Remote::ServerEvent& event);

  Injected<Qel::Notifications::INotifier> Notifier{this};
  Core::Controllers::Base::ListController<Models::CupMatchInfo> matches;
  Listeners listeners;
  const Qel::Logging::Logger logger{"CupController"};
};

// Holds the controller of the cup on the screen.
class ICupControllerRepository {
 public:
  virtual ~ICupControllerRepository() = default;
  std::shared_ptr<ICupController> CupController;                        // or none
  virtual void InitializeCupController(const std::string& cupUid) = 0;  // does nothing while there is one
  virtual void KillCupController() = 0;
};

class CupControllerRepository : public ICupControllerRepository {
 public:
  void InitializeCupController(const std::string& cupUid) override;
  void KillCupController() override;
};

// The cup screen calls it as it comes and goes. Who hears `CupReadySignal` finds the controller in the repository.
class ICupStartController {
 public:
  virtual ~ICupStartController() = default;
  Signal<> CupReadySignal, CupLeftSignal;
  virtual void StartCup(const std::string& cupUid) = 0;
  virtual void LeaveCup() = 0;
};

class CupStartController : public Service, public ICupStartController {
 public:
  void StartCup(const std::string& cupUid) override;
  void LeaveCup() override;

 private:
  Injected<ICupControllerRepository> Repository{this};
  const Qel::Logging::Logger logger{"CupStartController"};
};

}  // namespace Tournament::Controllers
