#pragma once

#include <type_traits>
#include <vector>

#include "engine/runtime/Runtime.h"
#include "engine/scene/Object.h"

// How the events of pointer and keys find the components that handle them.

template <class Handler>
Handler* AsHandler(Component& component) {
  return component.IsActiveAndEnabled() ? dynamic_cast<Handler*>(&component) : nullptr;
}

// The nearest object, from this one upwards, with a handler that listens now.
template <class Handler>
Object* FindHandler(Object* from) {
  for (; from; from = from->Parent()) {
    for (const auto& component : from->Components()) {
      if (AsHandler<Handler>(*component)) return from;
    }
  }
  return nullptr;
}

// All handlers that are active when the event comes get it, even if one of them destroys or disables the others.
template <class Handler, class Event>
void SendTo(const Ref<Object>& target, void (Handler::*operation)(Event),
            const std::type_identity_t<Event>& event) {
  if (!target) return;
  std::vector<Handler*> handlers;
  for (const auto& component : target->Components()) {
    if (auto* handler = AsHandler<Handler>(*component)) handlers.push_back(handler);
  }
  for (Handler* handler : handlers) Guarded([&] { (handler->*operation)(event); });
}
