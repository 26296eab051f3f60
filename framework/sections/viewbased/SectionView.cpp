/*
 * Wraps a transition in a script that raises the start of a fade, plays the transition and raises
 * its end.
 */
#include "framework/sections/viewbased/SectionView.h"

#include "framework/queues/Q.h"

namespace Qel::Sections::ViewBased {

using Queues::Q;

Queues::Step SectionView::Fade(FadeSignal& signal, Queues::Step transition) {
  const auto start = [this, &signal, transition] {
    isBroken = true;  // unless the signal comes back
    signal.DispatchStart();
    isBroken = false;
    return transition;
  };
  return Q::Script(Q::Lazy(lifetime, start), Q::Delegation(lifetime, [this, &signal] {
                     // A broken fade-in never activates the mediator. A fade-out is always
                     // finished, because that signal destroys the screen.
                     if (!isBroken || &signal == &FadeOutSignal) signal.DispatchFinish();
                   }));
}

}  // namespace Qel::Sections::ViewBased
