#pragma once

#include "base/Vector.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/queues/IQueueable.h"

namespace Qel::Sections::ViewBased {

// How the dialog of a screen or popup comes and goes. The backdrop of a popup fades meanwhile.
//
//   class CreditsView : public DialogSectionView<CreditsMapping> { … };
//   Q::Script(Transition::Rising.In(*ui->Dialog, *ui->Backdrop), ClickOn(*ui->CloseButton),
//             Transition::Rising.Out(*ui->Dialog, *ui->Backdrop))
struct Transition {
  static const Transition FromBelow, FromAbove, FromLeft, FromRight;
  static const Transition Rising;  // from below, and on through the top
  static const Transition Popping, Fading;
  static const Transition Appearing;  // pops and fades

  Vector3 from, to;  // where it slides from and to, in sizes of its parent; none = it stays in its place
  bool pops = false, fades = false;
  float in = 0.3f, out = in;  // seconds

  Queues::Step In(CanvasGroup& dialog) const;
  Queues::Step Out(CanvasGroup& dialog) const;
  Queues::Step In(CanvasGroup& dialog, CanvasGroup& backdrop) const;
  Queues::Step Out(CanvasGroup& dialog, CanvasGroup& backdrop) const;
};

inline constexpr Transition Transition::FromBelow{.from = {0, -1}, .to = {0, -1}};
inline constexpr Transition Transition::FromAbove{.from = {0, 1}, .to = {0, 1}};
inline constexpr Transition Transition::FromLeft{.from = {-1, 0}, .to = {-1, 0}};
inline constexpr Transition Transition::FromRight{.from = {1, 0}, .to = {1, 0}};
inline constexpr Transition Transition::Rising{.from = {0, -1}, .to = {0, 1}};
inline constexpr Transition Transition::Popping{.pops = true};
inline constexpr Transition Transition::Fading{.fades = true};
inline constexpr Transition Transition::Appearing{.pops = true, .fades = true};

}  // namespace Qel::Sections::ViewBased

using Qel::Sections::ViewBased::Transition;
