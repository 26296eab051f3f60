#pragma once

#include <optional>
#include <type_traits>
#include <utility>

#include "base/signals/Signal.h"

namespace Qel::Signals {

// What an operation calls later: an object and one of its operations, or a closure or signal with the lifetime that it
// dies with. All three may leave out the values.
//
//   notifier->ShowNotification(text, {this, &LoginView::OnRead});
//   notifier->ShowNotification(text, {lifetime, [this] { Back(); }});
//   UIHelper::DetectClick(*ui->LoginButton, {lifetime, LoginSignal});
template <class... Values>
class Callback {
 public:
  Callback() = default;  // calls nothing
  template <class X, class Operation>
    requires std::is_member_function_pointer_v<Operation>
  Callback(X* object, Operation operation)
      : listener(Listener<Values...>(object, operation)), lifetime(&object->lifetime) {}
  Callback(Lifetime& lifetime, Listener<Values...> closureOrSignal)
      : listener(std::move(closureOrSignal)), lifetime(&lifetime) {
    listener->EndsWith(lifetime.Watched());
  }

  explicit operator bool() const { return listener.has_value(); }
  bool Alive() const { return listener && listener->Alive(); }
  void operator()(const Values&... values) const {
    if (!Alive()) return;
    const auto called = *listener;  // this callback may be replaced or destroyed by what it calls
    called(values...);
  }
  // Adds this callback to an event. Each call of this function adds a listener of its own, which is never taken for a
  // repetition.
  template <class Event>
  void ListenTo(Event& event) const {
    ListenTo(event, [*this](const Values&... values) { (*this)(values...); });
  }
  // The same with a closure in between, for an event that has other values or tells more than is wanted.
  template <class Event, class F>
  void ListenTo(Event& event, F closure) const {
    if (!listener) throw MissingArgumentError("callback");
    if (Alive()) event.AddListener(*lifetime, std::move(closure));
  }

 private:
  std::optional<Listener<Values...>> listener;
  Lifetime* lifetime = nullptr;  // valid only while `Alive()`
};

}  // namespace Qel::Signals

using Qel::Signals::Callback;
