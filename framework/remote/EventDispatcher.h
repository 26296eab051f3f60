#pragma once

#include <string>

#include "base/events/Dispatcher.h"
#include "framework/remote/ServerEvent.h"

namespace Qel::Remote {

// Delivers messages to whoever listens for their names.
//
//   listeners.Register(api->dispatcher, "Lineup.Save", this, &LineupController::OnSaved);
//   void LineupController::OnSaved(const ServerEvent& event) { … }
class EventDispatcher : public Dispatcher<std::string, const ServerEvent&> {
 public:
  using Dispatcher::Dispatch;
  void Dispatch(const std::string& message) { Dispatch(message, ServerEvent{message, {}}); }
};

}  // namespace Qel::Remote
