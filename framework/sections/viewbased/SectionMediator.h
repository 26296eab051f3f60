#pragma once

#include <vector>

#include "base/Value.h"
#include "base/signals/Listeners.h"
#include "engine/mediation/View.h"
#include "framework/sections/ISwitcher.h"
#include "framework/sections/viewbased/SectionView.h"

namespace Qel::Sections::ViewBased {

class SubSectionMediator;

// The mediator of a screen. It follows the fades of its view:
//
//   Init(data)     once, before the screen shows: register subscriptions
//   Prepare()      the fade-in starts        Activate()    it has ended
//   Deactivate()   the fade-out starts       Cleanup()     the screen is gone, however it went
class SectionMediator : public Mediation::EventMediator {
 public:
  virtual void Init(const Value& /*data*/) {}

  void OnRegister() override;
  void OnRemove() override;

  // Brings a part of the screen into the state of the screen.
  void RegisterSubMediator(SubSectionMediator& mediator);
  void RemoveSubMediator(SubSectionMediator& mediator) { std::erase(childMediators, &mediator); }

 protected:
  virtual void Prepare() {}
  virtual void Activate() {}
  virtual void Deactivate() {}
  virtual void Cleanup() {}
  virtual void EnterRoom() {}  // between the preparation of the parts and that of the screen
  virtual void LeaveRoom() {}  // between their deactivations

  // For what the screen shows, such as a model: these also hear an answer that comes while it fades in.
  Listeners earlyListeners;
  // For what the player does, and for beats: these begin once it has faded in.
  Listeners listeners;
  Injected<ISwitcher> Switcher{this};
  bool IsActive() const { return state == State::Active; }

 private:
  enum class State { Created, Prepared, Active, Leaving };
  void OnPrepare();
  void OnActivate();
  void OnDeactivate();
  void OnCleanup();
  template <class Call>
  void ForEachChild(Call call);

  Injected<SectionView> sectionView{this};
  std::vector<SubSectionMediator*> childMediators;
  State state = State::Created;
};

}  // namespace Qel::Sections::ViewBased
