/*
 * Plays an area's animator states and switches its object on and off around them. An area is
 * activated before it comes in, but deactivated only after it has gone out.
 */
#include "shell/mainmenu/areas/AreaView.h"

#include "framework/animation/AnimatorCrossFade.h"
#include "framework/queues/Q.h"

namespace MainMenu::Views {

using Qel::Queues::Q;
using Qel::Queues::Step;

Step AreaView::CrossFade(const std::string& state, int layer) const {
  const auto& animator = ui->AreaAnimator;
  if (!animator) return Q::Base(true);
  return std::make_shared<Qel::Animation::AnimatorCrossFade>(Ref<Animator>(animator), state, 0.0f, layer,
                                                             false);
}

// `Delay` and `Finish` have to stay paired around the animation, or input would remain blocked.
Step AreaView::Animate(const std::string& state) {
  if (!ui->AreaAnimator) return Q::Base(true);
  return Q::Script(Q::Delegation(lifetime, [this] { Suspender->Delay(this, true); }), CrossFade(state),
                   Q::Delegation(lifetime, [this] { Suspender->Finish(this); }));
}

void AreaView::Show() {
  SetShown(true);
  Animate("In")->Play();
}

Step AreaView::Enter(const std::string& from) {
  SetShown(true);
  return Animate(from.empty() ? "Enter" : "Enter_From_" + from);
}

void AreaView::Leave(const std::string& state) {
  isLeaving = true;
  Animate(state)->Play(lifetime, [this] {
    // `SetShown` clears the flag, so an area that was shown again while leaving isn't switched off
    // by this late callback.
    if (isLeaving) SetShown(false);
  });
}

void AreaView::SetShown(bool shown) {
  isLeaving = false;
  GetObject().SetActive(shown);
}

}  // namespace MainMenu::Views
