/*
 * Runs an event's commands one after another, making each when its turn comes. The number already
 * made marks the place, so Proceed can be entered again by Release and go on from there.
 */
#include "engine/inject/CommandBinder.h"

#include "engine/runtime/Runtime.h"

void CommandSequence::Run() {
  if (begun) return;
  begun = true;
  Proceed();
}

void CommandSequence::Proceed() {
  while (made.size() < commands.size()) {
    std::shared_ptr<Command> command = commands[made.size()]();
    made.push_back(command);
    command->sequence = this;
    try {
      injector.Inject(*command);
      command->Execute();
    } catch (...) {
      LogCurrentException();
      // A failed command must not block the rest; once freed, its later Release does nothing.
      if (command->state == Command::State::Held) command->state = Command::State::Free;
    }
    // A command that released the sequence has run the rest of it.
    if (command->state != Command::State::Free) return;
  }
}

CommandSequence& CommandBinder::Bind(const EventType& event) {
  auto& sequence = sequences[event];
  if (!sequence) sequence = std::make_unique<CommandSequence>(injector);
  return *sequence;
}

void CommandBinder::Run(const EventType& event) {
  auto found = sequences.find(event);
  if (found != sequences.end()) found->second->Run();
}
