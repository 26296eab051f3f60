#pragma once

#include "base/signals/Signal.h"
#include "engine/mediation/View.h"
#include "framework/queues/IQueueable.h"

namespace Qel::Sections::ViewBased {

// Raised around a fade: with false when it starts, with true when it has ended.
class FadeSignal : public Signal<bool> {
 public:
  void DispatchStart() { Dispatch(false); }
  void DispatchFinish() { Dispatch(true); }
};

// The view of a whole screen. A screen sets itself up in `Init` and says how it comes and goes; without a
// transition it does so at once.
class SectionView : public Mediation::View {
 public:
  FadeSignal FadeInSignal, FadeOutSignal;

  virtual void Init() {}
  virtual Queues::Step GetInTransition() { return nullptr; }
  virtual Queues::Step GetOutTransition() { return nullptr; }

  Queues::Step FadeIn() { return Fade(FadeInSignal, GetInTransition()); }
  Queues::Step FadeOut() { return Fade(FadeOutSignal, GetOutTransition()); }
  bool IsBroken() const { return isBroken; }  // the start of its fade has thrown

 private:
  Queues::Step Fade(FadeSignal& signal, Queues::Step transition);
  bool isBroken = false;
};

}  // namespace Qel::Sections::ViewBased
