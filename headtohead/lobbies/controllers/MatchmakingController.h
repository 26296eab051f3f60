#pragma once

#include "core/controllers/RealtimeControllers.h"
#include "framework/notifications/Notifier.h"
#include "framework/states/SignalingState.h"
#include "framework/states/TransitionMachine.h"
#include "headtohead/lobbies/models/Matchmaking.h"

namespace Lobbies::Controllers {

struct SearchingMatchState : Qel::States::SignalingState {
  Models::Matchmaking::SearchingMatch Info;
};
struct MatchFoundState : Qel::States::SignalingState {
  Models::Matchmaking::MatchFound Info;
};

// Only the server moves it, so it outlasts the lobby's screen.
class MatchmakingMachine : public Qel::States::TransitionMachine {
 public:
  MatchmakingMachine();
  // The state that a message of the server means, with its `Info` brought up to date.
  Qel::States::StatePtr FindState(const ApiObject& message);

  const std::shared_ptr<Qel::States::SignalingState> NotParticipating =
      std::make_shared<Qel::States::SignalingState>("NotParticipating");
  const std::shared_ptr<SearchingMatchState> SearchingMatch = std::make_shared<SearchingMatchState>();
  const std::shared_ptr<MatchFoundState> MatchFound = std::make_shared<MatchFoundState>();
};

// The search for an opponent. A refusal shows nothing: the server follows each answer with the state.
class IMatchmakingController {
 public:
  virtual ~IMatchmakingController() = default;
  MatchmakingMachine States;
  Models::Matchmaking::PeriodInfo Period;
  virtual void Request() = 0;
  virtual void Abort() = 0;
  virtual void Confirm() = 0;
};

class MatchmakingController : public Core::Controllers::Base::ApiController, public IMatchmakingController {
 public:
  void Request() override;
  void Abort() override;
  void Confirm() override;

 private:
  void PostConstruct() override;
  void OnState(const ServerEvent& event);
};

// When the server's configuration forbids the search, the player is shown its reason.
bool MaySearch(Core::Controllers::IGameConfigController& config, Qel::Notifications::INotifier& notifier);

}  // namespace Lobbies::Controllers
