#include "engine/ui/EventSystem.h"

#include <algorithm>
#include <utility>

#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Object.h"
#include "engine/scene/Scene.h"
#include "engine/ui/BoxCollider.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Clip.h"
#include "engine/ui/DrawOrder.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Selectable.h"

namespace {

template <class Handler>
Handler* AsHandler(Component& component) {
  return component.IsActiveAndEnabled() ? dynamic_cast<Handler*>(&component) : nullptr;
}

// The nearest object, from this one upwards, with a handler that listens now.
template <class Handler>
Object* FindHandler(Object* from) {
  for (; from; from = from->Parent()) {
    for (const auto& component : from->Components()) {
      if (AsHandler<Handler>(*component)) return from;
    }
  }
  return nullptr;
}

// All handlers on the object get it, whatever the first ones do. What is gone or inactive by now gets nothing.
template <class Handler, class Event>
void Send(const Ref<Object>& target, void (Handler::*operation)(Event),
          const std::type_identity_t<Event>& event) {
  if (!target) return;
  std::vector<Handler*> handlers;
  for (const auto& component : target->Components()) {
    if (auto* handler = AsHandler<Handler>(*component)) handlers.push_back(handler);
  }
  for (Handler* handler : handlers) Guarded([&] { (handler->*operation)(event); });
}

// The same ray serves for all canvases before one camera.
class Rays {
 public:
  explicit Rays(Vector2 position) : position(position) {}
  const Ray& Through(const Camera* seen) {
    if (!ray || seen != camera) ray = Ray::Through(position, camera = seen);
    return *ray;
  }

 private:
  Vector2 position;
  const Camera* camera = nullptr;
  std::optional<Ray> ray;
};

bool Catches(const DrawOrder::Entry& entry, const Ray& ray) {
  if (!entry.graphic->CatchesHits() || (entry.group && !entry.group->AllBlockHits())) return false;
  const Transform& transform = entry.graphic->GetTransform();
  const auto point = ray.Meet(transform);
  return point && transform.LocalRect().Contains(*point) && (!entry.clip || entry.clip->Contains(ray));
}

bool FillsScreen(const DrawOrder::Entry& entry, const Screen& screen) {
  const float right = static_cast<float>(screen.Width()) - 1, top = static_cast<float>(screen.Height()) - 1;
  for (const Vector2 corner : {Vector2{1, 1}, {1, top}, {right, top}, {right, 1}}) {
    if (!Catches(entry, Ray::Through(corner, entry.canvas->WorldCamera()))) return false;
  }
  return true;
}

}  // namespace

EventSystem::EventSystem(Runtime& runtime) : runtime(runtime), order(runtime.System<DrawOrder>()) {
  runtime.On(FrameStep::Input, [this] {
    if (hitVersion != order.HitVersion()) Follow(pointer.position);
    if (over) Send(over, &IPointerOver::OnPointerOver, pointer);
  });
  runtime.On(FrameStep::Present, [this] { keysDown.clear(); });
}

EventSystem::Hit EventSystem::FindHit(Vector2 position) {
  const auto& entries = order.Entries();
  Rays rays(position);
  for (auto entry = entries.rbegin(); entry != entries.rend(); ++entry) {
    Camera* const camera = entry->canvas->WorldCamera();
    if (Catches(*entry, rays.Through(camera))) return {&entry->graphic->GetObject(), camera};
  }
  const Colliders& colliders = runtime.System<Colliders>();
  Camera* const camera = colliders.IsEmpty() ? nullptr : Camera::Main();
  if (!camera) return {};
  const BoxCollider* const box =
      colliders.Nearest(Ray::Through(position, camera), camera->farPlane, camera->cullingMask);
  return box ? Hit{&box->GetObject(), camera} : Hit{};
}

Object* EventSystem::HitAt(Vector2 position) { return FindHit(position).object; }

// Whether something that catches hits lies between the eye and whatever is seen of the object.
bool EventSystem::IsCovered(const Object& object, Vector2 position, bool onlyByFullScreen) {
  const auto& entries = order.Entries();
  Rays rays(position);
  for (auto entry = entries.rbegin(); entry != entries.rend(); ++entry) {
    if (entry->graphic->GetObject().IsBelow(object)) return false;
    if (!Catches(*entry, rays.Through(entry->canvas->WorldCamera()))) continue;
    if (!onlyByFullScreen || FillsScreen(*entry, runtime.System<Screen>())) return true;
  }
  return false;
}

void EventSystem::Follow(Vector2 position) {
  pointer.movement = position - pointer.position;
  pointer.position = position;
  hitVersion = order.HitVersion();
  if (isPressing) {
    const Ref<Object>& held = pointer.pressed ? pointer.pressed : dragging;
    if (held && IsCovered(*held, pointer.pressPosition, true)) {
      isCutShort = true;
      EndPress();
      isCutShort = false;
    }
  }
  Hover(isInside ? FindHit(position) : Hit{});
}

void EventSystem::Hover(const Hit& hit) {
  std::vector<Ref<Object>> now;
  for (Object* object = hit.object; object; object = object->Parent()) now.emplace_back(object);
  if (now == hovered) return;
  const auto before = std::exchange(hovered, now);
  const auto sendNew = [this](const auto& to, const auto& known, auto operation) {
    for (const Ref<Object>& object : to) {
      if (object && std::find(known.begin(), known.end(), object) == known.end())
        Send(object, operation, pointer);
    }
  };
  pointer.hit = hit.object;
  over = FindHandler<IPointerOver>(hit.object);
  sendNew(before, now, &IPointerExit::OnPointerExit);
  pointer.enterCamera = hit.camera;
  sendNew(now, before, &IPointerEnter::OnPointerEnter);
}

void EventSystem::PointerMoved(Vector2 position) {
  isInside = true;
  Follow(position);
  if (!isPressing || !dragging) return;
  if (!isDragging) {
    if ((position - pointer.pressPosition).Length() < static_cast<float>(dragThreshold)) return;
    isDragging = true;
    // What another object drags is no click, and no longer a press either.
    if (clicking != dragging) clicking = {};
    if (pointer.pressed != dragging) {
      Send(pointer.pressed, &IPointerUp::OnPointerUp, pointer);
      pointer.pressed = {};
    }
    Send(dragging, &IPointerDrag::OnDragBegin, pointer);
  }
  Send(dragging, &IPointerDrag::OnDrag, pointer);
}

void EventSystem::PointerPressed(Vector2 position) {
  if (isHeld) PointerReleased(position);
  isInside = isHeld = true;
  Follow(position);
  Object* const hit = pointer.hit.Get();
  clicking = FindHandler<IPointerClick>(hit);
  dragging = FindHandler<IPointerDrag>(hit);
  Object* const down = FindHandler<IPointerDown>(hit);
  pointer.pressed = down ? Ref<Object>(down) : clicking;
  pointer.pressPosition = position;
  pointer.pressCamera = pointer.enterCamera;
  isPressing = true;
  selectedByPointer = true;
  if (selected && selected != FindHandler<Selectable>(hit)) Select(nullptr);
  Send(dragging, &IPointerDrag::OnDragPossible, pointer);
  Send(pointer.pressed, &IPointerDown::OnPointerDown, pointer);
}

void EventSystem::PointerReleased(Vector2 position) {
  isHeld = false;
  Follow(position);
  if (isPressing) {
    const Ref<Object> clicked = clicking;
    EndPress();
    if (clicked && clicked == FindHandler<IPointerClick>(pointer.hit.Get()))
      Send(clicked, &IPointerClick::OnPointerClick, pointer);
  }
  Guarded([this] { Released.Dispatch(); });
}

void EventSystem::EndPress() {
  isPressing = false;
  Send(pointer.pressed, &IPointerUp::OnPointerUp, pointer);
  if (std::exchange(isDragging, false)) Send(dragging, &IPointerDrag::OnDragEnd, pointer);
  pointer.pressed = clicking = dragging = {};
}

void EventSystem::PointerLeft() {
  isInside = false;
  Follow(pointer.position);
}

void EventSystem::Wheel(Vector2 notches) {
  Follow(pointer.position);
  pointer.wheel = notches;
  Send(FindHandler<IPointerWheel>(pointer.hit.Get()), &IPointerWheel::OnPointerWheel, pointer);
  pointer.wheel = {};
}

std::optional<Vector2> EventSystem::Touch() const {
  return isHeld ? std::optional(pointer.position) : std::nullopt;
}

// A control that is covered at its centre gets no keys, so nobody can type past an input blocker.
bool EventSystem::HasKeyboard() {
  if (!selected || !selected->ActiveInHierarchy()) return false;
  const auto* canvas = selected->GetInParents<Canvas>();
  if (!canvas) return false;
  const Transform& transform = selected->transform;
  const Vector3 centre = transform.ToWorld(transform.LocalRect().Centre());
  return !IsCovered(*selected, WorldToScreen(centre, canvas->WorldCamera()), false);
}

void EventSystem::KeyPressed(const KeyEvent& key) {
  shift = key.shift;
  keysDown.push_back(key.key);
  selectedByPointer = false;
  if (HasKeyboard()) Send(selected, &IKeyboard::OnKey, key);
}

void EventSystem::Text(std::string_view written) {
  if (HasKeyboard()) Send(selected, &IKeyboard::OnText, written);
}

bool EventSystem::WentDown(Key key) const {
  return std::find(keysDown.begin(), keysDown.end(), key) != keysDown.end();
}

void EventSystem::Select(Object* object) {
  if (selected == object) return;
  const Ref<Object> before = std::exchange(selected, object);
  if (before) lastSelected = before;
  const auto tell = [](const Ref<Object>& told, void (Selectable::*operation)()) {
    if (!told) return;
    for (Selectable* control : told->GetAll<Selectable>()) Guarded([&] { (control->*operation)(); });
  };
  tell(before, &Selectable::OnDeselected);
  if (selected == object) tell(selected, &Selectable::OnSelected);
}
