#include "engine/ui/KeyboardFocus.h"

#include <algorithm>
#include <utility>

#include "engine/render/Surface.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Object.h"
#include "engine/ui/ArrowKeys.h"
#include "engine/ui/HitTest.h"
#include "engine/ui/InputField.h"
#include "engine/ui/KeyMarks.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/PressGuard.h"
#include "engine/ui/Reach.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Selectable.h"

namespace {

bool IsPrice(const Object* control) { return control && control->Get<SpendsCoins>(); }

bool IsHarmless(const Object* control) {
  const auto* surface = control->Get<Surface>();
  return !IsPrice(control) && !control->Get<BackKey>() &&
         !(surface && surface->GetStyle() && !surface->GetStyle()->takesFocus);
}

// What lies below counts as twice as far, because a price belongs to the picture above it.
Object& Nearest(const std::vector<Object*>& controls, Vector2 point) {
  return *std::ranges::min(controls, {}, [point](const Object* control) {
    const Vector2 way = PlaceOnScreen(*control).Centre() - point;
    return std::pair(IsScrolledAway(*control), way.Length() * (way.y < 0 ? 2 : 1));
  });
}

// Nobody opens a page to leave it at once, and a list may be scrolled already.
Object& First(const std::vector<Object*>& controls) {
  return *std::ranges::min(controls, {}, [](const Object* control) {
    return control->Get<BackKey>() ? 2 : IsScrolledAway(*control);
  });
}

}  // namespace

KeyboardFocus::KeyboardFocus(Runtime& runtime)
    : runtime(runtime),
      hits(runtime.System<HitTest>()),
      reach(runtime.System<Reach>()),
      guard(runtime.System<PressGuard>()) {
  runtime.On(FrameStep::Input, runtime.lifetime, [this] { Update(); });
}

void KeyboardFocus::Update() {
  if (selectedByPointer) return;
  Layer& top = TopLayer();
  if (reach.Contains(wanted.Get()) && !IsPrice(wanted.Get())) {
    top.control = std::exchange(wanted, {});
    top.isOpening = false;
    return PassTo(*top.control);
  }
  // What opens or is built anew comes into view piece by piece. While no press counts yet, the focus may still go on to
  // a better place.
  if (top.isOpening && !guard.RefusesNext()) {
    top.isOpening = false;
    if (HasKeyboard()) top.control = selected;
  }
  Object* const last = top.isOpening ? nullptr : top.control.Get();
  if (last && last == selected && last->ActiveInHierarchy()) {
    if (HasKeyboard()) top.point = PlaceOnScreen(*last).Centre();
    return;
  }
  if (reach.Contains(last) && !IsPrice(last)) return PassTo(*last);
  Object* const next = Beginning(top);
  if (!next) return;
  top.isOpening = true;
  if (next != selected) PassTo(*next);
}

// Where the focus begins in a layer that has just opened, or goes on if its control has gone.
Object* KeyboardFocus::Beginning(const Layer& top) const {
  std::vector<Object*> controls = reach.Controls();
  // Where he is back on a screen, he has led the focus there himself.
  const bool isBack = top.point && !top.control.WasSet();
  std::erase_if(controls,
                [isBack](const Object* control) { return isBack ? IsPrice(control) : !IsHarmless(control); });
  if (controls.empty()) return nullptr;
  if (top.point) return &Nearest(controls, *top.point);
  Object* const main = reach.MainButton();
  return main ? main : &First(controls);
}

const KeyboardFocus::Layer* KeyboardFocus::KnownLayer() const {
  const auto known =
      std::ranges::find(layers, hits.Ground(), [](const Layer& layer) { return layer.ground.Get(); });
  return known == layers.end() ? nullptr : &*known;
}

KeyboardFocus::Layer& KeyboardFocus::TopLayer() {
  if (const Layer* const known = KnownLayer()) {
    layers.resize(known - layers.data() + 1);  // what lay above it has closed
  } else {
    Object* const ground = hits.Ground();
    const auto left = ground ? back.extract(ground->name) : Points::node_type();
    layers.push_back({ground, {}, left ? left.mapped() : std::nullopt});
  }
  return layers.back();
}

bool KeyboardFocus::HasKeyboard() const { return reach.Contains(Selected()); }

void KeyboardFocus::Lead(Object& control) { wanted = &control; }

void KeyboardFocus::GoTo(Object& control) {
  Note(control);
  Show(control);
}

void KeyboardFocus::Select(Object* object) {
  if (object) Note(*object);
  // Whoever has clicked a price sees no focus, and Return would buy the same again.
  Set(IsPrice(object) ? nullptr : object);
}

// A move by the player. One in a dialog leaves the page below it as it is.
void KeyboardFocus::Note(Object& control) {
  Layer& top = TopLayer();
  top.control = &control;
  top.point = PlaceOnScreen(control).Centre();
  top.isOpening = false;
  back.clear();
  if (wanted && !hits.IsBehindDialog(*wanted)) wanted = {};
}

void KeyboardFocus::PassTo(Object& control) {
  guard.RefuseNext(control);
  auto* const field = control.Get<InputField>();
  const std::size_t caret = field ? field->Caret() : 0;
  Show(control);
  if (field) field->Mark(caret, caret);  // he types on, and mustn't replace what he has written
}

void KeyboardFocus::Show(Object& control) {
  if (auto* scroll = control.GetInParents<ScrollView>()) scroll->Reveal(control.transform);
  runtime.System<Pointer>().Leave();
  selectedByPointer = false;
  Set(&control);
}

void KeyboardFocus::Set(Object* object) {
  if (selected == object) return;
  const Ref<Object> before = std::exchange(selected, object);
  if (auto* group = object ? object->GetInParents<ArrowGroup>() : nullptr) group->current = object;
  const auto tell = [](const Ref<Object>& told, void (Selectable::*operation)()) {
    if (!told) return;
    for (Selectable* control : told->GetAll<Selectable>()) Guarded([&] { (control->*operation)(); });
  };
  tell(before, &Selectable::OnDeselected);
  if (selected == object) tell(selected, &Selectable::OnSelected);
}

Object* KeyboardFocus::Origin() const {
  if (HasKeyboard()) return Selected();
  const Layer* const top = KnownLayer();
  Object* const last = top ? top->control.Get() : nullptr;
  return last && last->ActiveInHierarchy() ? last : nullptr;
}

Object& KeyboardFocus::Entrance(const std::vector<Object*>& controls) const {
  const Layer* const top = KnownLayer();
  for (Object* const control : {wanted.Get(), top ? top->control.Get() : nullptr})
    if (std::ranges::count(controls, control)) return *control;
  return top && top->point ? Nearest(controls, *top->point) : First(controls);
}

void KeyboardFocus::LeaveToPointer(const Object* pressed) {
  selectedByPointer = true;
  if (pressed && selected == pressed) return;
  layers.clear();
  Set(nullptr);
}

void KeyboardFocus::LeaveScreen() {
  Points& left = leftScreens[std::exchange(visit, {})] = {};
  for (const Layer& layer : layers)
    if (layer.ground) left[layer.ground->name] = layer.point;
  layers.clear();
  wanted = {};
  Set(nullptr);
}

void KeyboardFocus::EnterScreen(Visit entered, bool isBack) {
  visit = std::move(entered);
  back = isBack ? leftScreens[visit] : Points();
  layers.clear();  // what has been seen meanwhile was still opening
  if (!back.empty()) wanted = {};
}
