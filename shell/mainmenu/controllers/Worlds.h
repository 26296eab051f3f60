#pragma once

#include <memory>
#include <string>

#include "core/controllers/base/ApiController.h"
#include "core/services/HostServices.h"
#include "framework/states/SignalingState.h"
#include "framework/states/TransitionMachine.h"

// The game modes of the home screen. Each is a world; without one the player chooses.
namespace MainMenu::Controllers {

class WorldState : public Qel::States::SignalingState {
 public:
  using SignalingState::SignalingState;
  bool ServerConfirmed = false;  // since it was entered last
  void OnExit() override {
    SignalingState::OnExit();
    ServerConfirmed = false;
  }
};

class WorldMachine {
 public:
  WorldMachine();
  const std::shared_ptr<WorldState> NoneWorld, ClassicWorld, HeadToHeadWorld, RealityWorld, EvolutionWorld;

  bool IsIn(const std::shared_ptr<WorldState>& world) const { return machine.Current() == world; }
  void To(const std::shared_ptr<WorldState>& world) { machine.To(world); }
  Signal<>& StateChangeSignal() { return machine.StateChangeSignal; }

 private:
  Qel::States::TransitionMachine machine;
};

class IWorldController {
 public:
  virtual ~IWorldController() = default;
  virtual WorldMachine& States() = 0;
  virtual std::string CurrentWorld() const = 0;  // "classic" also before there is any
  virtual void ToNone() = 0;
  virtual void ToClassic() = 0;
  virtual void ToHeadToHead() = 0;
  virtual void ToReality() = 0;
  virtual void ToEvolution() = 0;
};

// Changes worlds at once and tells the server, whose answers confirm them. Pushes of the server move the player; an
// answer only counts when nothing has been asked since.
class WorldController : public Core::Controllers::Base::ApiController, public IWorldController {
 public:
  WorldMachine& States() override { return states; }
  std::string CurrentWorld() const override;
  void ToNone() override;
  void ToClassic() override { Enter(states.ClassicWorld); }
  void ToHeadToHead() override { Enter(states.HeadToHeadWorld); }
  void ToReality() override { Enter(states.RealityWorld); }
  void ToEvolution() override { Enter(states.EvolutionWorld); }

 private:
  void PostConstruct() override;
  void Enter(const std::shared_ptr<WorldState>& world);
  void Tell(const std::string& name);
  void OnEnter(const ServerEvent& event);
  std::shared_ptr<WorldState> WorldOf(const std::string& name) const;

  WorldMachine states;
  int underWay = 0;           // requests without an answer
  bool hasChosenNone = true;  // by the latest request
  bool hasHeard = false;
};

// The same information for the core's widgets.
class WorldResolver : public Service, public Core::Services::IWorldResolver {
 public:
  bool InNoWorld() const override { return Is(&WorldMachine::NoneWorld); }
  bool InClassic() const override { return Is(&WorldMachine::ClassicWorld); }
  bool InEvolution() const override { return Is(&WorldMachine::EvolutionWorld); }
  bool InHeadToHead() const override { return Is(&WorldMachine::HeadToHeadWorld); }
  bool InReality() const override { return Is(&WorldMachine::RealityWorld); }
  void ToClassic() override { Worlds->ToClassic(); }
  void ToEvolution() override { Worlds->ToEvolution(); }
  void ToHeadToHead() override { Worlds->ToHeadToHead(); }
  void ToReality() override { Worlds->ToReality(); }

 private:
  void PostConstruct() override { Worlds->States().StateChangeSignal().AddListener(lifetime, ChangeSignal); }
  bool Is(const std::shared_ptr<WorldState> WorldMachine::* world) const {
    return Worlds->States().IsIn(Worlds->States().*world);
  }
  Injected<IWorldController> Worlds{this};
};

}  // namespace MainMenu::Controllers
