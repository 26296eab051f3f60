#pragma once

#include <memory>
#include <string>

#include "framework/models/Model.h"
#include "framework/notifications/Notifier.h"
#include "framework/remote/ServerEvent.h"

namespace Core::Models {

// Something that the player is told about: the key of a text, or the text itself, and its argument.
class Error : public Qel::Models::Model {
 public:
  Error() = default;
  // An error that the client raises itself.
  Error(const std::string& message, const std::string& arg, const std::string& debug) {
    Model::Update({{"error", message}, {"error_arg", arg}, {"debug", debug}});
  }

  std::string message() const { return (*this)["error"].TextOr(""); }
  std::string arg() const { return (*this)["error_arg"].TextOr(""); }
  std::string debug() const { return (*this)["debug"].TextOr(""); }  // for developers

  std::string ToString() const override { return "<Error " + message() + " with: " + arg() + ">"; }
};

// The error of a refused request, or none. Listeners to the answer of a player's request begin with:
//
//   if (ShowError(*Notifier, event)) return;
inline std::shared_ptr<Error> GetError(const ServerEvent& event) {
  return event.IsError() ? Make<Error>(event.o) : nullptr;
}
inline void ShowError(Qel::Notifications::INotifier& notifier, const std::shared_ptr<Error>& error,
                      Callback<> onExit = {}) {
  if (error) notifier.ShowError(error->message(), error->arg(), error->debug(), std::move(onExit));
}
// A listener of the signals that tell errors.
inline auto ShowErrors(Qel::Notifications::INotifier& notifier) {
  return [&notifier](const std::shared_ptr<Error>& error) { ShowError(notifier, error); };
}
inline bool ShowError(Qel::Notifications::INotifier& notifier, const ServerEvent& event,
                      Callback<> onExit = {}) {
  ShowError(notifier, GetError(event), std::move(onExit));
  return event.IsError();
}

}  // namespace Core::Models
