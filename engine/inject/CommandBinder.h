#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/inject/Command.h"
#include "engine/inject/Injector.h"

// The commands of one event. They run once, in the order in which they were bound, each when the one before it is done;
// one that throws is logged, and the next one runs. The command objects live as long as the context, because their
// listeners may be called until then.
class CommandSequence {
 public:
  explicit CommandSequence(Injector& injector) : injector(injector) {}

  template <std::derived_from<Command> C>
  CommandSequence& To() {
    commands.push_back([] { return std::shared_ptr<Command>(std::make_shared<C>()); });
    return *this;
  }

  void Run();  // only the first call counts

 private:
  friend class Command;
  void Proceed();

  Injector& injector;
  std::vector<std::shared_ptr<Command> (*)()> commands;
  std::vector<std::shared_ptr<Command>> made;
  bool begun = false;
};

// Binds events to commands. Binding an event again adds to its sequence:
//
//   commands.Bind(ContextEvent::Start).To<PrepareCommand>().To<BootCommand>();
class CommandBinder {
 public:
  explicit CommandBinder(Injector& injector) : injector(injector) {}

  CommandSequence& Bind(const EventType& event);
  void Run(const EventType& event);

 private:
  Injector& injector;
  std::unordered_map<EventType, std::unique_ptr<CommandSequence>> sequences;
};
