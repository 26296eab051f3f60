#include "framework/sections/viewbased/SectionView.h"

#include "framework/queues/Q.h"

namespace Qel::Sections::ViewBased {

using Queues::Q;

Queues::Step SectionView::Fade(FadeSignal& signal, Queues::Step transition) {
  return Q::Script(
      Q::Delegation(lifetime, [&signal] { signal.DispatchStart(); }),
      Q::Lazy([watch = lifetime.Watched(), transition] { return watch.Alive() ? transition : nullptr; }),
      Q::Delegation(lifetime, [&signal] { signal.DispatchFinish(); }));
}

}  // namespace Qel::Sections::ViewBased
