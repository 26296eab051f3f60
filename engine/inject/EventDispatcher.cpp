/*
 * Sends an event as key and argument, then runs commands, if any.
 */
#include "engine/inject/EventDispatcher.h"

#include "engine/inject/CommandBinder.h"

void EventDispatcher::Dispatch(const EventType& event) const {
  Dispatcher::Dispatch(event, event);
  if (commands) commands->Run(event);
}
