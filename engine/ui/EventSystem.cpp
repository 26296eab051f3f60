#include "engine/ui/EventSystem.h"

#include <algorithm>
#include <cmath>
#include <ranges>
#include <span>
#include <utility>

#include "engine/render/Backdrop.h"
#include "engine/render/Camera.h"
#include "engine/render/Label.h"
#include "engine/render/Screen.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Object.h"
#include "engine/scene/Scene.h"
#include "engine/ui/ArrowKeys.h"
#include "engine/ui/BoxCollider.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Clip.h"
#include "engine/ui/DrawOrder.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/InputField.h"
#include "engine/ui/KeyMarks.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/UnhandledKeys.h"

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

// All handlers that are active when the event comes get it, even if one of them destroys or disables the others.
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

// The control that a click on the object would operate. The backdrop of a popup doesn't count, although it closes it.
Object* ControlAt(Object* hit) {
  Object* const control = FindHandler<IKeyboard>(hit);
  if (!control || control->Get<Backdrop>()) return nullptr;
  const auto* selectable = control->Get<Selectable>();
  return !selectable || selectable->IsUsable() ? control : nullptr;
}

bool TypesAhead(EventSystem& events) {
  const Object* const selected = events.Selected();
  const auto* field = selected ? selected->Get<InputField>() : nullptr;
  return field && field->typesAhead && !events.IsBehindDialog(*selected);
}

bool IsScrolledAway(const Object& control) {
  const auto* list = control.GetInParents<ScrollView>();
  return list && !list->IsNear(control.transform, 0);
}

// Lists recycle their rows, so the order in the tree doesn't match the order on screen. Controls of one row may differ
// in height: a small button in the corner of the last tile doesn't come before the first tile.
void SortScrolledControls(std::vector<Object*>& controls) {
  for (auto first = controls.begin(); first != controls.end();) {
    const auto* scroll = (*first)->GetInParents<ScrollView>();
    const auto end = std::find_if(first, controls.end(), [scroll](Object* other) {
      return other->GetInParents<ScrollView>() != scroll;
    });
    const auto centre = [scroll](const Object* control, bool along) {
      const Transform& own = control->transform;
      const Vector2 point(scroll->GetTransform().ToLocal(own.ToWorld(own.LocalRect().Centre())));
      return std::round(along == scroll->vertical ? -point.y : point.x);
    };
    const auto isBeyond = [&](const Object* row, const Object* other) {
      const Vector2 a = row->transform.LocalRect().Size(), b = other->transform.LocalRect().Size();
      const float half = (scroll->vertical ? std::max(a.y, b.y) : std::max(a.x, b.x)) / 2;
      return centre(other, true) - centre(row, true) > half;
    };
    if (scroll)
      std::stable_sort(first, end, [&](Object* a, Object* b) { return centre(a, true) < centre(b, true); });
    while (scroll && first != end) {
      const auto next = std::find_if(first, end, [&](Object* other) { return isBeyond(*first, other); });
      std::stable_sort(first, next,
                       [&](Object* a, Object* b) { return centre(a, false) < centre(b, false); });
      first = next;
    }
    first = end;
  }
}

void KeepOneOfEachArrowGroup(std::vector<Object*>& controls, const ArrowGroup* open) {
  std::map<const ArrowGroup*, const Object*> kept;
  for (const Object* control : controls) {
    const auto* group = control->GetInParents<ArrowGroup>();
    if (group && (!kept[group] || group->current == control)) kept[group] = control;
  }
  std::erase_if(controls, [&](const Object* control) {
    const auto* group = control->GetInParents<ArrowGroup>();
    return group && group != open && kept[group] != control;
  });
}

void MoveEscapeKeysLast(std::vector<Object*>& controls) {
  std::ranges::stable_partition(controls, [](const Object* control) {
    const auto* key = control->Get<EscapeKey>();
    return !key || !key->ComesLast;
  });
}

Vector2 PositionOnScreen(const Object& body) {
  return WorldToScreen(body.transform.Position(), Camera::Main());
}

// The controls of the 3D scene in reading order, because pooled ones have no meaningful order in the tree either.
std::vector<Object*> BodiesWithKeyboard() {
  constexpr float RowHeight = 8;  // pixels
  std::vector<Object*> bodies;
  if (!Camera::Main()) return bodies;
  for (const Object* root : Scene::Current().Roots()) {
    for (BoxCollider* box : root->GetAllInChildren<BoxCollider>()) {
      Object* const body = &box->GetObject();
      if (box->IsActiveAndEnabled() && ControlAt(body) == body) bodies.push_back(body);
    }
  }
  std::ranges::stable_sort(bodies, {}, [](const Object* body) {
    const Vector2 position = PositionOnScreen(*body);
    return std::pair(-std::round(position.y / RowHeight), position.x);
  });
  return bodies;
}

bool IsPageButton(const Object* control) { return control->Get<LeftKey>() || control->Get<RightKey>(); }

// Whether it stands beside the buttons that turn pages, or is one. The way out of a popup may stand there, too.
bool TurnsPages(const Object& control) {
  return control.Parent() && !control.Get<EscapeKey>() &&
         std::ranges::any_of(control.Parent()->Children(), IsPageButton);
}

}  // namespace

void FocusedControl::Trace(const std::string& screen) {
  if (!control) return;
  siblingIndices.clear();
  std::size_t count = 0;
  for (const Object* object = control.Get(); object; object = object->Parent()) {
    if (object->name == screen) count = siblingIndices.size();
    siblingIndices.push_back(object->SiblingIndex());
  }
  siblingIndices.resize(count);
}

Object* FocusedControl::Find(const std::string& screen) const {
  if (control || siblingIndices.empty()) return control.Get();
  Object* object = Scene::Current().Find(screen);
  for (auto index = siblingIndices.rbegin(); object && index != siblingIndices.rend(); ++index)
    object = *index < std::ssize(object->Children()) ? object->Children()[*index] : nullptr;
  return object;
}

EventSystem::EventSystem(Runtime& runtime) : runtime(runtime), order(runtime.System<DrawOrder>()) {
  runtime.On(FrameStep::Input, runtime.lifetime, [this] {
    if (hitVersion != order.HitVersion()) {
      order.Version();  // notes what has come into the picture, even if nobody draws it
      Follow(pointer.position);
    }
    if (latest.control && !latest.wasCovered && SecondsSince(latest.time) < reactionTime)
      latest.wasCovered = !CanBePointedAt(*latest.control);
    if (selectedByPointer || history.empty() || HasKeyboard()) return;
    if (Object* const back = LastReachable()) MoveFocus(*back);
  });
  runtime.On(FrameStep::Present, runtime.lifetime, [this] { keysDown.clear(); });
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

bool EventSystem::IsBehindDialog(const Object& object) {
  const auto& entries = order.Entries();
  for (auto entry = entries.rbegin(); entry != entries.rend(); ++entry) {
    const Object& drawn = entry->graphic->GetObject();
    if (drawn.IsBelow(object)) return false;
    if (drawn.tag != InputField::BlockerTag && FillsScreen(*entry, runtime.System<Screen>())) return true;
  }
  return true;
}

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
    latest = {};  // a drag that has led to nothing may be tried again at once
    // Once another object takes the drag, this is neither a click nor a press any more.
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
  Object* const click = FindHandler<IPointerClick>(hit);
  Object* const down = FindHandler<IPointerDown>(hit);
  Object* const target = down ? down : click;
  const bool counts = Accepts(target ? target : hit);
  // Rows that have just come into view don't keep a list from being scrolled on.
  Object* const drag = FindHandler<IPointerDrag>(hit);
  dragging = counts || !IsNew(drag) ? drag : nullptr;
  clicking = counts ? click : nullptr;
  pointer.pressed = counts ? target : nullptr;
  pointer.pressPosition = position;
  pointer.pressCamera = pointer.enterCamera;
  isPressing = true;
  if (counts) {
    selectedByPointer = true;
    if (Object* const control = FindHandler<Selectable>(hit); !control || selected != control) ForgetFocus();
  }
  Send(dragging, &IPointerDrag::OnDragPossible, pointer);
  Send(pointer.pressed, &IPointerDown::OnPointerDown, pointer);
}

double EventSystem::SecondsSince(double time) const { return runtime.clock.ExactUnscaledTime() - time; }

// Whether the object came into view too recently for the player to have aimed at it. Objects of the 3D scene never
// count as new, because their graphics may be marks that appear only under the pointer.
bool EventSystem::IsNew(const Object* object) const {
  if (!object || object->Get<BoxCollider>()) return false;
  const auto graphics = object->GetAllInChildren<Graphic>();
  return !graphics.empty() && std::ranges::all_of(graphics, [this](const Graphic* graphic) {
    return SecondsSince(graphic->SeenSince()) < reactionTime;
  });
}

// A quick second press on a control is ignored if something has covered the control in between, such as the input
// blocker of a request: the player hasn't seen yet what the first press has done. Whoever goes on pressing has to pause,
// twice as long before a price. Only pages may be turned as quickly as they come.
bool EventSystem::Accepts(Object* target) {
  const double pause = target && target->Get<SpendsCoins>() ? 2 * reactionTime : reactionTime;
  const bool isRepeated = target && latest.control == target && latest.wasCovered &&
                          SecondsSince(latest.time) < pause && (latest.isExpected || !TurnsPages(*target));
  if (isRepeated) latest.time = runtime.clock.ExactUnscaledTime();
  if (isRepeated || IsNew(target)) return false;
  latest = {target, runtime.clock.ExactUnscaledTime()};
  return true;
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
  isInside = true;
  Follow(pointer.position);
  pointer.wheel = notches;
  Send(FindHandler<IPointerWheel>(pointer.hit.Get()), &IPointerWheel::OnPointerWheel, pointer);
  pointer.wheel = {};
}

std::optional<Vector2> EventSystem::Touch() const {
  return isHeld ? std::optional(pointer.position) : std::nullopt;
}

Cursor EventSystem::WantedCursor() const {
  Object* const control = ControlAt(pointer.hit.Get());
  if (!control) return Cursor::Arrow;
  if (control->Get<InputField>()) return Cursor::Text;
  auto* const label = control->Get<Label>();
  const bool isBesideLinks =
      label && !label->Links().empty() && !label->FindLink(pointer.position, pointer.enterCamera.Get());
  return isBesideLinks ? Cursor::Arrow : Cursor::Hand;
}

// The topmost layer begins, in drawing order, at the last element that catches hits all over the screen.
std::size_t EventSystem::TopLayer() {
  const auto& entries = order.Entries();
  for (std::size_t index = entries.size(); index-- > 0;) {
    if (FillsScreen(entries[index], runtime.System<Screen>())) return index;
  }
  return 0;
}

// Whether the pointer can reach some point of the control, if need be after scrolling. Several points are tried,
// because many controls reach beyond the screen or under a neighbour.
bool EventSystem::CanBePointedAt(const Object& control) {
  if (const auto* box = control.Get<BoxCollider>(); box && Camera::Main()) {
    if (!box->IsActiveAndEnabled()) return false;
    const Vector2 point = PositionOnScreen(control);
    const Object* const hit = HitAt(point);
    return runtime.System<Screen>().SafeArea().Contains(point) && hit && hit->Get<BoxCollider>();
  }
  const auto* canvas = control.GetInParents<Canvas>();
  if (!canvas) return false;
  const auto* scroll = control.GetInParents<ScrollView>();
  const Transform& transform = scroll ? scroll->GetTransform() : control.transform;
  const Rect rect = transform.LocalRect();
  for (const Vector2 share : {Vector2{0.5f, 0.5f}, {0.2f, 0.5f}, {0.8f, 0.5f}, {0.5f, 0.1f}, {0.5f, 0.9f}}) {
    const Vector2 local{rect.x + rect.width * share.x, rect.y + rect.height * share.y};
    const Vector2 point = WorldToScreen(transform.ToWorld(local), canvas->WorldCamera());
    if (runtime.System<Screen>().SafeArea().Contains(point) &&
        !IsCovered(scroll ? scroll->GetObject() : control, point, false))
      return true;
  }
  return false;
}

std::vector<Object*> EventSystem::ControlsInReach(const ArrowGroup* open) {
  std::vector<Object*> controls = BodiesWithKeyboard();
  for (const auto& [graphic, canvas, group, clip] : std::span(order.Entries()).subspan(TopLayer())) {
    if (!graphic->CatchesHits() || (group && (!group->AllBlockHits() || group->TotalAlpha() <= 0))) continue;
    Object* const control = ControlAt(&graphic->GetObject());
    if (control && std::find(controls.begin(), controls.end(), control) == controls.end())
      controls.push_back(control);
  }
  std::erase_if(controls, [this](const Object* control) {
    return control->GetInParents<PointerOnly>() || !CanBePointedAt(*control);
  });
  SortScrolledControls(controls);
  KeepOneOfEachArrowGroup(controls, open);
  MoveEscapeKeysLast(controls);
  return controls;
}

// An input blocker blocks the keyboard, too.
bool EventSystem::IsInReach(Object* control) {
  return control && control->ActiveInHierarchy() && ControlAt(control) == control && CanBePointedAt(*control);
}

bool EventSystem::HasKeyboard() { return IsInReach(selected.Get()); }

void EventSystem::Remember(Object& control) {
  // Without a popup only what the 3D scene hides for a while can still be returned to.
  const bool hasLayerBelow = TopLayer() > 0;
  std::erase_if(history, [&](const FocusedControl& entry) {
    Object* const left = entry.Find(visit.first);
    const bool isBelow = hasLayerBelow && left && IsBehindDialog(*left);
    return !left || !(isBelow || left->Get<BoxCollider>()) || IsInReach(left);
  });
  history.push_back({&control});
}

Object* EventSystem::LastReachable() {
  for (const FocusedControl& entry : std::views::reverse(history)) {
    Object* const left = entry.Find(visit.first);
    if (IsInReach(left)) return left;
    // On the first or last page, the button that led there passes the focus to the one that turns back.
    if (!left || !TurnsPages(*left) || (left->ActiveInHierarchy() && ControlAt(left) == left)) continue;
    for (Object* other : left->Parent()->Children())
      if (IsPageButton(other) && IsInReach(other)) return other;
  }
  return nullptr;
}

void EventSystem::ForgetFocus() {
  history.clear();
  Select(nullptr);
}

void EventSystem::BeforeRebuild() {
  for (FocusedControl& entry : history) entry.Trace(visit.first);
}

void EventSystem::LeaveScreen() {
  BeforeRebuild();
  leftScreens[std::exchange(visit, {})] = history;
  ForgetFocus();
}

void EventSystem::EnterScreen(Visit entered, bool isBack) {
  visit = std::move(entered);
  const auto& left = leftScreens[visit];
  if (isBack) history.insert(history.begin(), left.begin(), left.end());
}

void EventSystem::KeyPressed(const KeyEvent& key) {
  if (key.key == Key::None) return;
  shift = key.shift;
  keysDown.push_back(key.key);
  const bool wasFocusSeen = !selectedByPointer;
  if (key.key != Key::Escape) selectedByPointer = false;  // Escape also serves those who click
  if (key.key == Key::Tab) return TabPressed.Dispatch();
  const bool isTaken = HasKeyboard() || (key.key != Key::Return && TypesAhead(*this));
  auto* const group = isTaken ? selected->GetInParents<ArrowGroup>() : nullptr;
  if (group && group->Follow(*selected, key.key)) return;
  if (isTaken && key.key == Key::Return) return PressByKey(Selected());
  const bool isKept = isTaken && std::ranges::any_of(selected->GetAll<IKeyboard>(),
                                                     [&](IKeyboard* own) { return own->Keeps(key.key); });
  if (isTaken) Send(selected, &IKeyboard::OnKey, key);
  if (!isKept)
    UnhandledKeys(*this, std::span(order.Entries()).subspan(TopLayer()), wasFocusSeen).Take(key.key);
}

void EventSystem::SpaceReleased() {
  const bool isTyped = (HasKeyboard() || TypesAhead(*this)) && selected->Get<InputField>();
  if (!std::exchange(hasTypedSpace, false) && !isTyped) KeyPressed({Key::Return});
}

void EventSystem::PressByKey(Object* control) {
  if (control && IsScrolledAway(*control)) return Focus(*control);  // shows first what the next press is for
  if (!control || !Accepts(control)) return;
  const Ref<Object> own = HasKeyboard() && TurnsPages(*control) ? selected : nullptr;
  Send(control, &IKeyboard::OnKey, KeyEvent{Key::Return});
  if (!own || own != selected || own->ActiveInHierarchy() || IsBehindDialog(*control) || LastReachable())
    return;
  const auto rest = ControlsInReach();  // the new page is shorter, and its last control gets the focus
  for (const Object* list = own->Parent(); list; list = list->Parent())
    for (Object* const other : std::views::reverse(rest))
      if (other->IsBelow(*list)) return MoveFocus(*other);
}

void EventSystem::Focus(Object& control) {
  if (auto* scroll = control.GetInParents<ScrollView>()) scroll->Reveal(control.transform);
  PointerLeft();
  selectedByPointer = false;
  Select(&control);
}

void EventSystem::MoveFocus(Object& control) {
  latest = {&control, runtime.clock.ExactUnscaledTime(), true, true};
  Focus(control);
}

Object& EventSystem::Enter(const std::vector<Object*>& controls) {
  // A control that disables itself when used, such as the mark of the open page, passes the focus to its neighbour.
  if (const Object* const own = Selected(); own && own->ActiveInHierarchy()) {
    const auto isBeside = [own](const Object* other) { return other->Parent() == own->Parent(); };
    auto next = std::ranges::find_if(controls, [&](const Object* other) {
      return isBeside(other) && (other->SiblingIndex() < own->SiblingIndex()) == shift;
    });
    if (next == controls.end()) next = std::ranges::find_if(controls, isBeside);
    const auto* selectable = own->Get<Selectable>();
    if (selectable && !selectable->Interactable() && next != controls.end()) return **next;
  }
  for (Object* const wanted : {LastReachable(), firstSelected.Get()})
    if (std::ranges::count(controls, wanted)) return *wanted;
  // Nobody opens a page to leave it at once, and a list may be scrolled already.
  return *std::ranges::min(controls, {}, [](const Object* control) {
    return control->Get<BackKey>() ? 2 : IsScrolledAway(*control);
  });
}

void EventSystem::Text(std::string_view written) {
  if (!HasKeyboard() && !TypesAhead(*this)) return;
  if (written == " " && selected->Get<InputField>()) hasTypedSpace = true;
  Send(selected, &IKeyboard::OnText, written);
}

bool EventSystem::WentDown(Key key) const {
  return std::find(keysDown.begin(), keysDown.end(), key) != keysDown.end();
}

void EventSystem::Select(Object* object) {
  if (selected == object) return;
  const Ref<Object> before = std::exchange(selected, object);
  if (object) Remember(*object);
  if (auto* group = object ? object->GetInParents<ArrowGroup>() : nullptr) group->current = object;
  const auto tell = [](const Ref<Object>& told, void (Selectable::*operation)()) {
    if (!told) return;
    for (Selectable* control : told->GetAll<Selectable>()) Guarded([&] { (control->*operation)(); });
  };
  tell(before, &Selectable::OnDeselected);
  if (selected == object) tell(selected, &Selectable::OnSelected);
}
