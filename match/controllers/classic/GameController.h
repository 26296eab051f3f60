#pragma once

#include "core/services/CardBoostContextProvider.h"
#include "framework/logging/Logger.h"
#include "match/controllers/BaseGameController.h"
#include "match/controllers/classic/ChatController.h"
#include "match/controllers/classic/GameMachine.h"
#include "match/controllers/classic/GameTeller.h"

namespace Match::Controllers::Classic {

// All that the client knows of one classic match: it turns the server's messages into its models and moves of its
// machine. It holds no rule: what the player may do is what the last state says.
class GameController : public BaseGameController {
 public:
  struct IllegialServerMessageException : std::runtime_error {
    using runtime_error::runtime_error;
  };

  GameMachine States;
  Models::TeamList Teams;
  Models::Round Round;
  Models::Settings Settings;
  bool IsInitialized = false;  // this and `IsReady`: confirmed by the server, for the rest of the match
  bool IsReady = false;
  const std::shared_ptr<Core::Models::CardBoostContext> CardBoosts =
      std::make_shared<Core::Models::CardBoostContext>();
  std::unique_ptr<GameTeller> Teller;  // this and `PublicChat` are null before `Prepare`
  std::unique_ptr<ChatController> PublicChat;

  void Prepare(std::shared_ptr<Core::Models::MatchInfo> match,
               std::shared_ptr<Core::Models::ClassicGameStart> classicGameStart,
               std::shared_ptr<Core::Models::User> currentUser) override;
  void RegisterBoosts() { ContextProvider->Register(CardBoosts); }  // all cards show the match's boosts
  void PickSubstitute(int outSlot, int fromSlot, int toSlot);       // blocks input until the next state
  void CleanUp();                                                   // stops listening to the server

 private:
  using Payload = const ApiObject&;

  void Subscribe();
  void ReadBoosts();
  void OnInitialize(Payload);
  void OnReady(Payload);
  void OnState(Payload state);
  void OnRoundEval(Payload evaluation);
  void OnCoinFlip(Payload flip);
  void OnRevealCard(Payload reveal);
  void OnFinished(Payload result);
  void OnHoverSlot(Payload hover);
  void OnTimeout(Payload) { dispatcher.Dispatch(GameEvent::NOTIFICATION_TIMEOUT); }
  void OnPickCard(Payload) { Teller->PreviewPickEffect(); }
  void OnPreviewPickEffect(Payload preview) { States.OwnPickAoD->EffectInfo.Update(preview); }
  void OnSurrender(Payload) { dispatcher.Dispatch(GameEvent::SURRENDER); }

  Injected<Core::Services::ICardBoostContextProvider> ContextProvider{this};
  const Qel::Logging::Logger logger{"Classic.GameController"};
};

}  // namespace Match::Controllers::Classic
