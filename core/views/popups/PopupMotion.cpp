/*
 * Runs a popup's way in and out so that a new move replaces the one under way, with isIn telling
 * where the latest one leads. Init must come before the first move, which uses both canvas groups.
 */
#include "core/views/popups/PopupMotion.h"

#include "engine/animation/Tweens.h"
#include "framework/queues/Q.h"
#include "framework/ui/UIHelper.h"

namespace Core::Views::Popups {

using Qel::Queues::Step;

Step ClickOn(Button& button) {
  return Qel::Queues::Q::Task(
      button.lifetime, [&button](auto done) { UIHelper::DetectClick(button, {button.lifetime, done}); });
}

void PopupMotion::Init(CanvasGroup& dialog, CanvasGroup& backdrop) {
  this->dialog = &dialog;
  this->backdrop = &backdrop;
}

void PopupMotion::Show(std::function<void()> arrived) {
  if (!isIn) Move(true, std::move(arrived));
}

void PopupMotion::Hide(std::function<void()> gone) {
  if (isIn) Move(false, std::move(gone));
}

void PopupMotion::Dismiss() {
  const auto destroy = [this] { view.GetObject().Destroy(); };
  if (move)
    Move(false, destroy);
  else if (!isDismissed)
    destroy();
  // Set after the Move above, which would return at once if it were set already.
  isDismissed = true;
}

void PopupMotion::Move(bool isIn, std::function<void()> done) {
  if (isDismissed) return;
  this->isIn = isIn;
  if (isIn) view.GetObject().SetActive(true);
  move.emplace();  // first, because a step whose tween is stopped counts as finished
  Tweens::Stop(dialog->GetTransform());
  Tweens::Stop(*dialog);
  Tweens::Stop(*backdrop);
  (isIn ? transition.In(*dialog, *backdrop) : transition.Out(*dialog, *backdrop))
      ->Play(*move, [this, isIn, owner = view.lifetime.Watched(), done = std::move(done)] {
        // This object is a member of the view and goes with it, so nothing in it may be touched
        // once the view is gone.
        if (!owner.Alive()) return;
        if (!isIn) view.GetObject().SetActive(false);
        if (done) done();
      });
}

}  // namespace Core::Views::Popups
