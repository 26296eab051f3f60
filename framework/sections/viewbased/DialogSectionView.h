#pragma once

#include "framework/sections/viewbased/CanvasGroupTransitions.h"
#include "framework/sections/viewbased/SectionView.h"

namespace Qel::Sections::ViewBased {

// The ways in which a dialog comes and goes.
struct Slides {
  float x = 0, y = -1;  // where it comes from and goes to: below
  float seconds = 0.3f;
  Queues::Step In(CanvasGroup& dialog) const {
    return CanvasGroupTransitions::Move::In(dialog, {x, y, 0}, seconds);
  }
  Queues::Step Out(CanvasGroup& dialog) const {
    return CanvasGroupTransitions::Move::Out(dialog, {x, y, 0}, seconds);
  }
};
struct Fades {
  float in = 0.3f, out = in;  // seconds
  Queues::Step In(CanvasGroup& dialog) const { return CanvasGroupTransitions::Fade::In(dialog, in); }
  Queues::Step Out(CanvasGroup& dialog) const { return CanvasGroupTransitions::Fade::Out(dialog, out); }
};
struct Pops {
  float seconds = 0.3f;
  Queues::Step In(CanvasGroup& dialog) const { return CanvasGroupTransitions::Pop::In(dialog, seconds); }
  Queues::Step Out(CanvasGroup& dialog) const { return CanvasGroupTransitions::Pop::Out(dialog, seconds); }
};

// A screen whose mapping has a `Dialog` that comes and goes in one of these ways:
//
//   class CreditsView : public DialogSectionView<CreditsMapping, Slides{}> { … };
//   class WebViewView : public DialogSectionView<WebViewMapping, Fades{.in = 0.2f, .out = 0.1f}> { … };
template <class Mapping, auto Way = Slides{}>
class DialogSectionView : public SectionView {
 public:
  Queues::Step GetInTransition() override { return Way.In(*Ui().Dialog); }
  Queues::Step GetOutTransition() override { return Way.Out(*Ui().Dialog); }

 protected:
  Mapping& Ui() const { return *Get<Mapping>(); }
};

}  // namespace Qel::Sections::ViewBased
