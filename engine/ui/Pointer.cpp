/*
 * Turns the position and button of the pointer into events for the objects under it. Every entry
 * goes through `Follow`, which updates the position, ends a press that has been covered and sends
 * what hovering changes, so `event.hit` is current before a press, click or wheel is handed out.
 * `Press` settles who may get the click, the drag and the release; `Move` may hand the press over
 * to a drag, and `EndPress` finishes whatever is left.
 */
#include "engine/ui/Pointer.h"

#include <algorithm>
#include <utility>

#include "engine/render/Camera.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Object.h"
#include "engine/ui/DrawOrder.h"
#include "engine/ui/Handlers.h"
#include "engine/ui/KeyboardFocus.h"
#include "engine/ui/PressGuard.h"
#include "engine/ui/Selectable.h"

Pointer::Pointer(Runtime& runtime)
    : order(runtime.System<DrawOrder>()),
      hits(runtime.System<HitTest>()),
      guard(runtime.System<PressGuard>()),
      focus(runtime.System<KeyboardFocus>()) {
  // Lets the hover state change under a pointer that stands still, when something appears, moves
  // or goes.
  runtime.On(FrameStep::Input, runtime.lifetime, [this] {
    if (hitVersion == order.HitVersion()) return;
    order.Version();  // notes what has come into the picture, even if nobody draws it
    Follow(event.position);
  });
}

void Pointer::Follow(Vector2 position) {
  event.movement = position - event.position;
  event.position = position;
  // Noted before any handler runs, so that a version that changes meanwhile leads to another look
  // in the next Input step.
  hitVersion = order.HitVersion();
  if (isPressing) {
    const Ref<Object>& held = event.pressed ? event.pressed : dragging;
    if (held && hits.IsCoveredByScreen(*held, event.pressPosition)) CutShort();
  }
  Hover(isInside ? hits.At(position) : HitTest::Hit{});
}

// An object is hovered together with all its parents. From one button to another in the same
// panel, the first gets an exit and the second an enter, but the panel gets neither.
void Pointer::Hover(const HitTest::Hit& hit) {
  std::vector<Ref<Object>> now;
  for (Object* object = hit.object; object; object = object->Parent()) now.emplace_back(object);
  if (now == hovered) return;
  // Replaced before handlers run, so that one that leads back here compares with the new state.
  const auto before = std::exchange(hovered, now);
  const auto sendNew = [this](const auto& to, const auto& known, auto operation) {
    for (const Ref<Object>& object : to) {
      if (object && std::find(known.begin(), known.end(), object) == known.end())
        SendTo(object, operation, event);
    }
  };
  event.hit = hit.object;
  sendNew(before, now, &IPointerExit::OnPointerExit);
  event.enterCamera = hit.camera;
  sendNew(now, before, &IPointerEnter::OnPointerEnter);
}

void Pointer::Move(Vector2 position) {
  isInside = true;
  Follow(position);
  if (!isPressing || !dragging) return;
  if (!isDragging) {
    // Until then the press can still become a click, however the pointer trembles.
    if ((position - event.pressPosition).Length() < static_cast<float>(dragThreshold)) return;
    isDragging = true;
    guard.Forget();  // a drag that has led to nothing may be tried again at once
    // Once another object takes the drag, this is neither a click nor a press any more.
    if (clicking != dragging) clicking = {};
    if (event.pressed != dragging) {
      SendTo(event.pressed, &IPointerUp::OnPointerUp, event);
      // Emptied so that `EndPress` doesn't send a second `OnPointerUp`.
      event.pressed = {};
    }
    SendTo(dragging, &IPointerDrag::OnDragBegin, event);
  }
  SendTo(dragging, &IPointerDrag::OnDrag, event);
}

void Pointer::Press(Vector2 position) {
  // A second press without a release between them ends the first one properly.
  if (isHeld) Release(position);
  isInside = isHeld = true;
  Follow(position);
  Object* const hit = event.hit.Get();
  Object* const click = FindHandler<IPointerClick>(hit);
  Object* const down = FindHandler<IPointerDown>(hit);
  Object* const target = down ? down : click;
  // Measured from the last press that counted on a control, not from the last press of any kind.
  const bool isSamePlace = (position - controlPosition).Length() < static_cast<float>(dragThreshold);
  const bool counts = target ? guard.Accepts(*target, isSamePlace) : guard.AcceptsMiss(hit, isSamePlace);
  if (counts && target) controlPosition = position;
  // Rows that have just come into view don't keep a list from being scrolled on.
  Object* const drag = FindHandler<IPointerDrag>(hit);
  dragging = counts || !guard.IsNew(drag) ? drag : nullptr;
  clicking = counts ? click : nullptr;
  event.pressed = counts ? target : nullptr;
  event.pressPosition = position;
  event.pressCamera = event.enterCamera;
  // A press that doesn't count may still drag; then there is nothing to click or release.
  isPressing = counts || dragging;
  // Comes before `OnPointerDown`, or it could take the focus from what the handler selects.
  if (counts) focus.LeaveToPointer(FindHandler<Selectable>(hit));
  SendTo(dragging, &IPointerDrag::OnDragPossible, event);
  SendTo(event.pressed, &IPointerDown::OnPointerDown, event);
}

void Pointer::Release(Vector2 position) {
  isHeld = false;
  Follow(position);
  if (isPressing) {
    // Copied, because `EndPress` clears `clicking`. The click comes after the release and the end
    // of a drag, and only if the pointer is still over the same handler.
    const Ref<Object> clicked = clicking;
    EndPress();
    if (clicked && clicked == FindHandler<IPointerClick>(event.hit.Get()))
      SendTo(clicked, &IPointerClick::OnPointerClick, event);
  }
  // Raised even if the press didn't count or was cut short.
  Guarded([this] { Released.Dispatch(); });
}

void Pointer::EndPress() {
  // Cleared first, so that a handler that leads back to `Follow` can't end the press again.
  isPressing = false;
  SendTo(event.pressed, &IPointerUp::OnPointerUp, event);
  if (std::exchange(isDragging, false)) SendTo(dragging, &IPointerDrag::OnDragEnd, event);
  event.pressed = clicking = dragging = {};
}

// The flag is set only while the handlers hear of the end. No click follows, but `isHeld` stays
// until the real release.
void Pointer::CutShort() {
  isCutShort = true;
  EndPress();
  isCutShort = false;
}

// Everything hovered gets its exit. Nothing is hovered again until the pointer moves, presses or
// turns the wheel.
void Pointer::Leave() {
  isInside = false;
  Follow(event.position);
}

void Pointer::Wheel(Vector2 notches) {
  isInside = true;
  Follow(event.position);
  event.wheel = notches;
  SendTo(FindHandler<IPointerWheel>(event.hit.Get()), &IPointerWheel::OnPointerWheel, event);
  // Later events share this object and mustn't carry the notches.
  event.wheel = {};
}

std::optional<Vector2> Pointer::Touch() const {
  return isHeld ? std::optional(event.position) : std::nullopt;
}
