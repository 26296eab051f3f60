/*
 * Holds the current world in a state machine and reconciles it with the server. Each change sends
 * a request and switches at once, without waiting. OnEnter then handles answers and pushes alike,
 * telling them apart by underWay, which Tell raises and OnEnter lowers.
 */
#include "shell/mainmenu/controllers/Worlds.h"

namespace MainMenu::Controllers {

WorldMachine::WorldMachine()
    : NoneWorld(std::make_shared<WorldState>("None-World")),
      ClassicWorld(std::make_shared<WorldState>("Classic-World")),
      HeadToHeadWorld(std::make_shared<WorldState>("HeadToHead-World")),
      RealityWorld(std::make_shared<WorldState>("Reality-World")),
      EvolutionWorld(std::make_shared<WorldState>("Evolution-World")) {
  machine.AddState(std::make_shared<WorldState>(
      "World",
      List<Qel::States::StatePtr>{NoneWorld, ClassicWorld, HeadToHeadWorld, RealityWorld, EvolutionWorld}));
  machine.To(NoneWorld);
}

void WorldController::PostConstruct() { Listen("Worlds.Enter", &WorldController::OnEnter); }

std::string WorldController::CurrentWorld() const {
  // The last case also covers a machine that is in none of the four states asked for.
  return states.IsIn(states.EvolutionWorld)    ? "evolution"
         : states.IsIn(states.HeadToHeadWorld) ? "head_to_head"
         : states.IsIn(states.RealityWorld)    ? "reality"
         : states.IsIn(states.NoneWorld)       ? "none"
                                               : "classic";
}

std::shared_ptr<WorldState> WorldController::WorldOf(const std::string& name) const {
  return name == "evolution"      ? states.EvolutionWorld
         : name == "head_to_head" ? states.HeadToHeadWorld
         : name == "reality"      ? states.RealityWorld
         : name == "none"         ? states.NoneWorld
                                  : states.ClassicWorld;
}

void WorldController::Tell(const std::string& name) {
  if (!Api->Connected()) return;  // there will be no answer
  ++underWay;
  Api->Send("Worlds.Enter", {{"world", name}});
}

void WorldController::Enter(const std::shared_ptr<WorldState>& world) {
  hasChosenNone = false;
  Tell(world == states.ClassicWorld      ? "classic"
       : world == states.HeadToHeadWorld ? "head_to_head"
       : world == states.RealityWorld    ? "reality"
                                         : "evolution");
  states.To(world);
}

// While the player chooses a mode, the server counts him in the classic world.
void WorldController::ToNone() {
  hasChosenNone = true;
  Tell("classic");
  states.To(states.NoneWorld);
}

void WorldController::OnEnter(const ServerEvent& event) {
  // Any message counts as an answer while requests are open. After ToClassic and ToReality
  // underWay is 2: the first answer lowers it to 1 and moves nobody, the second lowers it to 0 and
  // may set the world.
  const bool isAnswer = underWay > 0;
  if (isAnswer) --underWay;
  const auto* name = event.o.Get("world").If<std::string>();
  if (!name) return;
  const auto world = WorldOf(*name);
  // Must come before states.To, because WorldsBoxesObserver requests data on entering only if this
  // flag is set already.
  world->ServerConfirmed = true;
  const bool isFirst = !std::exchange(hasHeard, true);
  // ToNone asks for "classic", so its answer must not pull the player out of NoneWorld. The very
  // first message only confirms.
  if (isFirst || underWay > 0 || (isAnswer && hasChosenNone)) return;
  states.To(world);
}

}  // namespace MainMenu::Controllers
