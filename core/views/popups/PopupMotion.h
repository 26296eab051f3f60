#pragma once

#include <functional>
#include <optional>

#include "base/Lifetime.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/queues/IQueueable.h"
#include "framework/sections/viewbased/Transition.h"

namespace Core::Views::Popups {

// A step that waits, from when it is played, for the first click.
Qel::Queues::Step ClickOn(Button& button);

// Moves the popup of the view that it is a member of, and switches the view's object off while the popup is out. Each
// move stops the one before, whose callback is then never called; nor is any once the view's lifetime has ended.
class PopupMotion {
 public:
  PopupMotion(Component& view, Transition transition) : view(view), transition(transition) {}
  void Init(CanvasGroup& dialog, CanvasGroup& backdrop);

  // `Show` does nothing for a popup that is there already or on its way, and `Hide` nothing for one that is gone or
  // leaving.
  void Show(std::function<void()> arrived = {});
  void Hide(std::function<void()> gone = {});
  // Hides it and destroys the view's object, at once if it has never moved. From here on every call does nothing.
  void Dismiss();
  bool IsDismissed() const { return isDismissed; }

 private:
  void Move(bool isIn, std::function<void()> done);

  Component& view;
  const Transition transition;
  Ref<CanvasGroup> dialog, backdrop;
  std::optional<Lifetime> move;
  bool isIn = false, isDismissed = false;
};

}  // namespace Core::Views::Popups
