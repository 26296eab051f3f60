/*
 * Turns the fade signals of a screen's view into the stages of its mediator and hands each stage
 * on to the parts of the screen. The parts take their turn before the screen's own hook. `state`
 * records how far the screen has come, so that a part that registers late can catch up.
 */
#include "framework/sections/viewbased/SectionMediator.h"

#include <algorithm>

#include "engine/scene/Object.h"
#include "framework/sections/viewbased/SubSectionMediator.h"

namespace Qel::Sections::ViewBased {

void SectionMediator::OnRegister() {
  // Subscribed before `Init`. `IsSetUp` of the section later takes a listener on this signal as
  // the sign that the mediator is ready.
  sectionView->FadeInSignal.AddListener(lifetime,
                                        [this](bool hasEnded) { hasEnded ? OnActivate() : OnPrepare(); });
  sectionView->FadeOutSignal.AddListener(lifetime,
                                         [this](bool hasEnded) { hasEnded ? OnCleanup() : OnDeactivate(); });
  try {
    sectionView->Init();
  } catch (...) {
    GetObject().Destroy();  // half a screen is of no use; its section sees that it is gone
    throw;
  }
}

void SectionMediator::OnPrepare() {
  // Set before the walk over the children. The walk misses a part that is added during it, but
  // `RegisterSubMediator` then sees the new state and prepares that part itself.
  state = State::Prepared;
  earlyListeners.AddAll();
  ForEachChild([](SubSectionMediator& child) { child.OnPrepare(); });
  EnterRoom();
  Prepare();
}

void SectionMediator::OnActivate() {
  state = State::Active;
  listeners.AddAll();
  ForEachChild([](SubSectionMediator& child) { child.OnActivate(); });
  Activate();
}

void SectionMediator::OnDeactivate() {
  state = State::Leaving;
  earlyListeners.RemoveAll();
  listeners.RemoveAll();
  ForEachChild([](SubSectionMediator& child) { child.OnDeactivate(); });
  LeaveRoom();
  Deactivate();
}

void SectionMediator::OnCleanup() {
  // The screen's own `Cleanup` waits for `OnRemove`, which also serves a screen that goes without
  // a fade-out.
  ForEachChild([](SubSectionMediator& child) { child.OnCleanup(); });
  GetObject().Destroy();
}

void SectionMediator::OnRemove() {
  listeners.RemoveAll();
  earlyListeners.RemoveAll();
  Cleanup();
}

void SectionMediator::RegisterSubMediator(SubSectionMediator& mediator) {
  childMediators.push_back(&mediator);
  // In an active screen a late part gets both calls, in this order. In a created one it gets
  // neither yet, because the fade-in will bring them.
  if (state == State::Prepared || state == State::Active) mediator.OnPrepare();
  if (state == State::Active) mediator.OnActivate();
}

// A child may add others, or take itself away.
template <class Call>
void SectionMediator::ForEachChild(Call call) {
  // Walks a copy, since a change to the list would invalidate the iterators. The search then skips
  // a child that an earlier call has removed.
  for (SubSectionMediator* child : std::vector(childMediators)) {
    if (std::find(childMediators.begin(), childMediators.end(), child) != childMediators.end()) call(*child);
  }
}

}  // namespace Qel::Sections::ViewBased
