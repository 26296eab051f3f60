#include "core/views/popups/PopupMotion.h"

#include "engine/animation/Tweens.h"
#include "framework/queues/Q.h"
#include "framework/sections/viewbased/CanvasGroupTransitions.h"
#include "framework/ui/UIHelper.h"

namespace Core::Views::Popups {

using Qel::Queues::Q;
using Qel::Queues::Step;
using Transitions = Qel::Sections::ViewBased::CanvasGroupTransitions;

Step Way::In(CanvasGroup& dialog, CanvasGroup& backdrop) const {
  const Step move =
      slide ? Transitions::Move::In(dialog, slide->from, Seconds) : Transitions::Pop::In(dialog, Seconds);
  const Step both = Q::Parallel(move, Transitions::Fade::In(backdrop, Seconds));
  return fades ? Q::Parallel(both, Transitions::Fade::In(dialog, Seconds)) : both;
}

Step Way::Out(CanvasGroup& dialog, CanvasGroup& backdrop) const {
  const Step move =
      slide ? Transitions::Move::Out(dialog, slide->to, Seconds) : Transitions::Pop::Out(dialog, Seconds);
  const Step both = Q::Parallel(move, Transitions::Fade::Out(backdrop, Seconds));
  return fades ? Q::Parallel(both, Transitions::Fade::Out(dialog, Seconds)) : both;
}

Step ClickOn(Button& button) {
  return Q::Task(button.lifetime,
                 [&button](auto done) { Qel::UI::UIHelper::DetectClick(button, {button.lifetime, done}); });
}

void PopupMotion::Init(CanvasGroup& dialog, CanvasGroup& backdrop) {
  this->dialog = &dialog;
  this->backdrop = &backdrop;
}

void PopupMotion::Show(std::function<void()> arrived) {
  if (!isIn) Move(true, std::move(arrived));
}

void PopupMotion::Hide(std::function<void()> gone) { Move(false, std::move(gone)); }

void PopupMotion::Dismiss() {
  const auto destroy = [this] { view.GetObject().Destroy(); };
  if (move)
    Hide(destroy);
  else if (!isDismissed)
    destroy();
  isDismissed = true;
}

void PopupMotion::Move(bool isIn, std::function<void()> done) {
  if (isDismissed) return;
  this->isIn = isIn;
  move.emplace();  // first, because a step whose tween is stopped counts as finished
  Tweens::Stop(dialog->GetTransform());
  Tweens::Stop(*dialog);
  Tweens::Stop(*backdrop);
  (isIn ? way.In(*dialog, *backdrop) : way.Out(*dialog, *backdrop))
      ->Play(*move, [owner = view.lifetime.Watched(), done = std::move(done)] {
        if (done && owner.Alive()) done();
      });
}

}  // namespace Core::Views::Popups
