#pragma once

#include <functional>
#include <optional>

#include "base/Lifetime.h"
#include "base/Vector.h"
#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/queues/IQueueable.h"

namespace Core::Views::Popups {

// How a dialog comes and goes while its backdrop fades. A popup that is one script plays the two steps itself:
//
//   Q::Script(Rising.In(*ui->Dialog, *ui->Backdrop), ClickOn(*ui->CloseButton), Rising.Out(*ui->Dialog, *ui->Backdrop))
struct Way {
  static constexpr float Seconds = 0.3f;
  struct Slide {
    Vector3 from, to;
  };
  std::optional<Slide> slide;  // none = it pops, in its place
  bool fades = false;          // the dialog too, while it pops

  Qel::Queues::Step In(CanvasGroup& dialog, CanvasGroup& backdrop) const;
  Qel::Queues::Step Out(CanvasGroup& dialog, CanvasGroup& backdrop) const;
};

inline constexpr Way Popping{};
inline constexpr Way Appearing{.fades = true};
inline constexpr Way Rising{Way::Slide{{0, -1, 0}, {0, 1, 0}}};  // from below, and on through the top
inline constexpr Way FromAbove{Way::Slide{{0, 1, 0}, {0, 1, 0}}};
inline constexpr Way FromLeft{Way::Slide{{-1, 0, 0}, {-1, 0, 0}}};
inline constexpr Way FromRight{Way::Slide{{1, 0, 0}, {1, 0, 0}}};

// A step that waits, from when it is played, for the first click.
Qel::Queues::Step ClickOn(Button& button);

// Moves the popup of the view that it is a member of. Each move stops the one before, whose callback is then never
// called; nor is any once the view's lifetime has ended.
class PopupMotion {
 public:
  PopupMotion(Component& view, Way way) : view(view), way(way) {}
  void Init(CanvasGroup& dialog, CanvasGroup& backdrop);

  void Show(std::function<void()> arrived = {});  // does nothing for one that is in, or on its way
  void Hide(std::function<void()> gone);
  // Hides it and destroys the view's object, at once if it has never moved. From here on every call does nothing.
  void Dismiss();
  bool IsDismissed() const { return isDismissed; }

 private:
  void Move(bool isIn, std::function<void()> done);

  Component& view;
  const Way way;
  Ref<CanvasGroup> dialog, backdrop;
  std::optional<Lifetime> move;
  bool isIn = false, isDismissed = false;
};

}  // namespace Core::Views::Popups
