#pragma once

#include "engine/mediation/View.h"
#include "match/controllers/classic/GameController.h"

namespace Match::Views::Classic::Base {

// The base of every mediator of the match screen. It follows the match's life, and catches up when it comes late.
//
//   void OnMatchReady() override {
//     ListenTo(GameController->States.CoinFlip, [this] { Show(); }, [this] { view->Hide(); });
//   }
class GameMediator : public Qel::Mediation::Mediator {
 public:
  void OnRegister() override;

 protected:
  virtual void OnMatchInitialize() {}
  virtual void OnMatchReady() {}
  virtual void OnMatchFinish() {}  // nothing is called after this

  void ListenTo(const std::shared_ptr<Qel::States::SignalingState>& state, std::function<void()> onEnter,
                std::function<void()> onExit = {});
  bool InRelevantState() const;  // the current state is one that it listens to

  Injected<Controllers::Classic::GameController> GameController{this};
  std::shared_ptr<Models::Player> Me, Other;
  Listeners listeners;  // active from `OnMatchInitialize` to `OnMatchFinish`

 private:
  void Initialize();
  void Finish();

  Listeners milestones;
  List<Qel::States::StatePtr> relevantStates;
};

}  // namespace Match::Views::Classic::Base
