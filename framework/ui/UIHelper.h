#pragma once

#include <optional>
#include <string>
#include <utility>

#include "base/signals/Listener.h"

class Button;
class InputField;
class Object;
class Toggle;

namespace Qel::UI {

// What a control calls: an object and one of its operations, or a closure with the lifetime that it dies with.
// Both may leave out the values.
//
//   UIHelper::DetectClick(*ui->LoginButton, {this, &LoginView::OnLogin});
//   UIHelper::DetectClick(*ui->LoginButton, {lifetime, [this] { LoginSignal.Dispatch(); }});
template <class... Values>
class Callback {
 public:
  Callback() = default;  // calls nothing
  template <class X, class Operation>
  requires std::is_member_function_pointer_v<Operation> Callback(X* object, Operation operation)
      : listener(Signals::Listener<Values...>(object, operation)), lifetime(&object->lifetime) {}
  template <class F>
  Callback(Lifetime& lifetime, F closure)
      : listener(Signals::Listener<Values...>(std::move(closure))), lifetime(&lifetime) {}

  explicit operator bool() const { return listener.has_value(); }
  void operator()(const Values&... values) const {
    if (listener && listener->Alive()) (*listener)(values...);
  }
  // As a listener of its own for each time that this is called, so it is never taken for a repetition.
  template <class Event>
  void ListenTo(Event& event) const {
    if (!listener) throw MissingArgumentError("callback");
    event.AddListener(*lifetime, [*this](const Values&... values) { (*this)(values...); });
  }
  Lifetime& EndsWith() const { return *lifetime; }

 private:
  std::optional<Signals::Listener<Values...>> listener;
  Lifetime* lifetime = nullptr;
};

// Wires controls to callbacks. Each call adds one more listener, so a control that is wired twice calls twice.
class UIHelper {
 public:
  // A button that can't be used doesn't call.
  static void DetectClick(Button& button, const Callback<>& callback);
  // On any object; it needs something that catches hits.
  static void DetectClick(Object& object, const Callback<>& callback);
  static void DetectClick(Toggle& toggle, const Callback<>& callback);

  static void DetectPress(Object& object, const Callback<bool>& callback);  // true = down, false = up
  static void DetectPressDown(Button& button, const Callback<>& callback);
  static void DetectDoubleClick(Button& button, const Callback<>& callback);
  // Press and hold explores (true when it begins, false when it ends), a quick tap acts.
  static void DetectExplore(Object& object, const Callback<bool>& explore, const Callback<>& action = {});

  static void DetectToggle(Toggle& toggle, const Callback<bool>& callback);
  static void DetectInputChange(InputField& field, const Callback<std::string>& callback);
  static void DetectInputSubmit(InputField& field, const Callback<std::string>& callback);
  static void DetectInputBlur(InputField& field, const Callback<std::string>& callback);
};

}  // namespace Qel::UI
