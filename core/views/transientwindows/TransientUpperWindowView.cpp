/*
 * Slides a dialog in, holds it until a timer runs out and slides it back, unless a press
 * interrupts this. Present leads through Show to OnOut, which starts the timer, and from there
 * Hide leads to OnHidden, which switches the object off. A press on a window that is ready to drag
 * stops both tween and timer, and the release either closes the window or shows it again, which
 * leads to a new timer. While readyToDrag is false, drags and releases don't move the window.
 */
#include "core/views/transientwindows/TransientUpperWindowView.h"

#include <algorithm>

#include "engine/animation/Tweens.h"
#include "engine/runtime/Runtime.h"
#include "engine/ui/Canvas.h"
#include "framework/ui/PositionHelper.h"

namespace Core::Views::TransientWindows {

Transform& TransientUpperWindowView::Dialog() const { return ui->Dialog->GetTransform(); }

void TransientUpperWindowView::PostConstruct() {
  SetInteractive(false);
  ui->Dialog->SetAlpha(0);
  GetObject().SetActive(false);
}

void TransientUpperWindowView::SetInteractive(bool value) {
  for (CanvasGroup* group : {ui->HitAreaDialog.Get(), ui->Dialog.Get()}) {
    group->SetInteractable(value);
    group->SetBlocksHits(value);
  }
}

void TransientUpperWindowView::Present() {
  GetObject().SetActive(true);
  Dialog().SetPosition(ui->PositionMapping->OutMarkerRect->Position());
  ui->HitAreaTransform->SetPosition(ui->PositionMapping->InMarkerRect->Position());
  readyToDrag = true;
  Show(TweenInDuration, [this] { OnOut(); });
}

void TransientUpperWindowView::Close() {
  readyToDrag = false;
  Hide();
}

void TransientUpperWindowView::Show(float seconds, std::function<void()> done) {
  if (timeout) timeout->Abort();
  SetInteractive(true);
  StartSlide(*ui->PositionMapping->InMarkerRect, 1, seconds, std::move(done));
}

void TransientUpperWindowView::OnOut() {
  timeout = Timing->After(lifetime, ui->VisibleTime, [this] { Hide(); });
}

void TransientUpperWindowView::Hide() {
  Hiding();
  if (timeout) timeout->Abort();
  StartSlide(*ui->PositionMapping->OutMarkerRect, 0, OutDuration(), [this] { OnHidden(); });
}

// An override has to call this, or the window goes on catching presses while it slides out.
void TransientUpperWindowView::Hiding() { SetInteractive(false); }
void TransientUpperWindowView::OnHidden() { GetObject().SetActive(false); }

void TransientUpperWindowView::StartSlide(const Transform& to, float alpha, float seconds,
                                          std::function<void()> done) {
  // Two slides at once would pull the same position and alpha different ways.
  runningTween.Stop();
  runningTween = Sequence()
                     .Insert(0, Tweens::MoveInWorld(Dialog(), to.Position(), seconds))
                     .Insert(0, Tweens::Fade(*ui->Dialog, alpha, seconds))
                     .EndWith(lifetime)
                     .OnComplete(std::move(done));
}

float TransientUpperWindowView::PointerHeight(const PointerEvent& event) const {
  const Transform& area = *ui->PositionMapping->FullSizeRect;
  return Qel::UI::PositionHelper::ScreenPointToLocalPosition(event.position, area, *GetInParents<Canvas>()).y;
}

void TransientUpperWindowView::OnPointerDown(const PointerEvent& event) {
  isHeld = true;
  if (!readyToDrag) return;
  if (timeout) timeout->Abort();
  runningTween.Stop();
  pointerY = startPointerY = PointerHeight(event);
  speed = 0;
  startPosition = Dialog().LocalPosition();
  const float above = Dialog().Position().y - ui->PositionMapping->InMarkerRect->Position().y;
  // Within 1 of its resting height the window can be dragged at once. A press that catches it
  // higher first brings it to rest in 0.05 seconds, with dragging off until then.
  if (above < 1) return;
  readyToDrag = false;
  Show(TweenFastDuration, [this] {
    startPosition = Dialog().LocalPosition();
    readyToDrag = true;
    // The pointer may have gone up during the short slide, when OnPointerUp does no more than
    // clear isHeld, so the timer has to start here.
    if (!isHeld) OnOut();
  });
}

void TransientUpperWindowView::MoveWith(const PointerEvent& event) {
  const Runtime& runtime = Runtime::Current();
  const float before = std::exchange(pointerY, PointerHeight(event));
  if (pointerY != before && runtime.clock.UnscaledDelta() > 0) {
    // Moves within one frame add up, and a new frame starts from 0: steps of 3 and 5 in a frame of
    // 0.02 seconds give 150 + 250 = 400 a second.
    if (std::exchange(movedInFrame, runtime.frame) != runtime.frame) speed = 0;
    speed += (pointerY - before) / runtime.clock.UnscaledDelta();
  }
  const float lowest = ui->PositionMapping->FixMarkerRect->LocalPosition().y;
  const float y = std::max(startPosition.y + pointerY - startPointerY, lowest);
  Dialog().SetLocalPosition({startPosition.x, y, 0});
}

bool TransientUpperWindowView::IsFlicked() const {
  // Only a move in this frame or the one before counts, so a pointer that rests before the release
  // doesn't throw the window. The speed has to exceed one height of FullSizeRect a second.
  return Runtime::Current().frame - movedInFrame <= 1 && speed > ui->PositionMapping->FullSizeRect->Height();
}

void TransientUpperWindowView::OnDrag(const PointerEvent& event) {
  if (!readyToDrag || !isHeld) return;
  MoveWith(event);
  if (pointerY > MaxPointerY) Close();
}

void TransientUpperWindowView::OnPointerUp(const PointerEvent& event) {
  isHeld = false;
  if (!readyToDrag) return;
  MoveWith(event);
  const auto& markers = *ui->PositionMapping;
  if (pointerY - startPointerY > markers.OutMarkerRect->Height() || IsFlicked()) {
    Close();
  } else {
    Show(TweenInDuration, [this] { OnOut(); });
  }
}

}  // namespace Core::Views::TransientWindows
