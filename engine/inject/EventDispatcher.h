#pragma once

#include "base/events/Dispatcher.h"
#include "engine/inject/Injected.h"

class CommandBinder;

// What an event is known by: a text, or an entry of an enumeration.
using EventType = BindingName;

// The events that a context itself dispatches.
enum class ContextEvent { Start };

// Tells listeners, then the commands bound to the event. Listeners get the event, or nothing:
//
//   listeners.Register(*dispatcher, "APP_BOOT", this, &Mediator::OnBoot);
class EventDispatcher : public Dispatcher<EventType, EventType> {
 public:
  explicit EventDispatcher(CommandBinder* commands = nullptr) : commands(commands) {}
  void Dispatch(const EventType& event) const;

 private:
  CommandBinder* commands;
};
