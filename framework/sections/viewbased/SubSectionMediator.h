#pragma once

#include "base/signals/Listeners.h"
#include "engine/mediation/View.h"

namespace Qel::Sections::ViewBased {

class SectionMediator;

class ISubSectionView {
 public:
  virtual ~ISubSectionView() = default;
  virtual void Init() = 0;
};

// A part of a screen.
class SubSectionView : public Mediation::View, public ISubSectionView {};

// The mediator of a part of a screen. It follows the screen's mediator above it, and catches up when it comes later:
// then it is prepared and activated before its `Init`.
class SubSectionMediator : public Mediation::Mediator {
 public:
  void OnRegister() override;
  void OnRemove() override;

  // Called by the screen's mediator.
  void OnPrepare();
  void OnActivate();
  void OnDeactivate();
  void OnCleanup() { Cleanup(); }

 protected:
  virtual void Init() {}
  virtual void Prepare() {}
  virtual void Activate() {}
  virtual void Deactivate() {}
  virtual void Cleanup() {}

  Listeners listeners, earlyListeners;  // used like those of `SectionMediator`

 private:
  Injected<ISubSectionView> subSectionView{this};
  Ref<SectionMediator> section;
};

}  // namespace Qel::Sections::ViewBased
