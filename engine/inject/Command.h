#pragma once

#include "engine/inject/EventDispatcher.h"
#include "engine/inject/Injected.h"

class CommandSequence;

// One step of what an event sets off. It is made and injected when its turn comes.
class Command : public Service {
 public:
  virtual void Execute() = 0;

 protected:
  // Keeps the sequence waiting behind this command, until `Release` runs the commands that follow. `Release` may be
  // called within `Execute` or much later; a second call does nothing.
  void Hold();
  void Release();

 private:
  friend class CommandSequence;
  enum class State { Free, Held, Released };
  CommandSequence* sequence = nullptr;
  State state = State::Free;
};

// A command that can send events to the context's listeners.
class EventCommand : public Command {
 protected:
  Injected<EventDispatcher> dispatcher{this};
};
