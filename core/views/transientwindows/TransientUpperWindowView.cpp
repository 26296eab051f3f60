#include "core/views/transientwindows/TransientUpperWindowView.h"

#include <algorithm>

#include "engine/animation/Tweens.h"
#include "engine/runtime/Runtime.h"
#include "engine/ui/Canvas.h"
#include "framework/ui/PositionHelper.h"

namespace Core::Views::TransientWindows {

Transform& TransientUpperWindowView::Dialog() const {
  return Get<TransientWindowMapping>()->Dialog->GetTransform();
}

void TransientUpperWindowView::PostConstruct() {
  SetInteractive(false);
  Get<TransientWindowMapping>()->Dialog->SetAlpha(0);
  GetObject().SetActive(false);
}

void TransientUpperWindowView::SetInteractive(bool value) {
  const auto& ui = *Get<TransientWindowMapping>();
  for (CanvasGroup* group : {ui.HitAreaDialog.Get(), ui.Dialog.Get()}) {
    group->SetInteractable(value);
    group->SetBlocksHits(value);
  }
}

void TransientUpperWindowView::Present() {
  const auto& ui = *Get<TransientWindowMapping>();
  GetObject().SetActive(true);
  Dialog().SetPosition(ui.PositionMapping->OutMarkerRect->Position());
  ui.HitAreaTransform->SetPosition(ui.PositionMapping->InMarkerRect->Position());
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
  StartSlide(*Get<TransientWindowMapping>()->PositionMapping->InMarkerRect, 1, seconds, std::move(done));
}

void TransientUpperWindowView::OnOut() {
  timeout = Timing->After(lifetime, Get<TransientWindowMapping>()->VisibleTime, [this] { Hide(); });
}

void TransientUpperWindowView::Hide() {
  Hiding();
  if (timeout) timeout->Abort();
  StartSlide(*Get<TransientWindowMapping>()->PositionMapping->OutMarkerRect, 0, TweenOutDuration,
             [this] { OnHidden(); });
}

void TransientUpperWindowView::Hiding() { SetInteractive(false); }
void TransientUpperWindowView::OnHidden() { GetObject().SetActive(false); }

void TransientUpperWindowView::StartSlide(const Transform& to, float alpha, float seconds,
                                          std::function<void()> done) {
  runningTween.Stop();
  runningTween = Sequence()
                     .Insert(0, Tweens::MoveInWorld(Dialog(), to.Position(), seconds))
                     .Insert(0, Tweens::Fade(*Get<TransientWindowMapping>()->Dialog, alpha, seconds))
                     .EndWith(lifetime)
                     .OnComplete(std::move(done));
}

float TransientUpperWindowView::PointerHeight(const PointerEvent& event) const {
  const Transform& area = *Get<TransientWindowMapping>()->PositionMapping->FullSizeRect;
  return Qel::UI::PositionHelper::ScreenPointToLocalPosition(event.position, area, *GetInParents<Canvas>()).y;
}

void TransientUpperWindowView::OnPointerDown(const PointerEvent& event) {
  if (!readyToDrag) return;
  if (timeout) timeout->Abort();
  runningTween.Stop();
  startPointerY = PointerHeight(event);
  startPosition = Dialog().LocalPosition();
  const float above =
      Dialog().Position().y - Get<TransientWindowMapping>()->PositionMapping->InMarkerRect->Position().y;
  if (above < 1) return;
  readyToDrag = false;
  Show(TweenFastDuration, [this] {
    startPosition = Dialog().LocalPosition();
    readyToDrag = true;
  });
}

void TransientUpperWindowView::MoveWith(const PointerEvent& event) {
  const float lowest = Get<TransientWindowMapping>()->PositionMapping->FixMarkerRect->LocalPosition().y;
  const float y = std::max(startPosition.y + PointerHeight(event) - startPointerY, lowest);
  Dialog().SetLocalPosition({startPosition.x, y, 0});
}

void TransientUpperWindowView::OnDrag(const PointerEvent& event) {
  if (!readyToDrag) return;
  MoveWith(event);
  if (PointerHeight(event) > MaxPointerY) Close();
}

void TransientUpperWindowView::OnPointerUp(const PointerEvent& event) {
  if (!readyToDrag) return;
  MoveWith(event);
  const auto& markers = *Get<TransientWindowMapping>()->PositionMapping;
  const float frame = Runtime::Current().clock.Delta();
  const float speed = frame > 0 ? event.movement.y / frame : 0;
  const bool isFar = PointerHeight(event) - startPointerY > markers.OutMarkerRect->LocalRect().height;
  if (isFar || speed > markers.FullSizeRect->LocalRect().height) {
    Hide();
  } else {
    Show(TweenInDuration, [this] { OnOut(); });
  }
}

}  // namespace Core::Views::TransientWindows
