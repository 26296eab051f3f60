#include "engine/ui/KeyboardFocus.h"

#include <algorithm>
#include <utility>

#include "engine/render/Surface.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Object.h"
#include "engine/ui/ArrowKeys.h"
#include "engine/ui/FocusMemory.h"
#include "engine/ui/HitTest.h"
#include "engine/ui/InputField.h"
#include "engine/ui/KeyMarks.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/PressGuard.h"
#include "engine/ui/Reach.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Selectable.h"

namespace {

bool MayBeginOn(const Object* control) {
  const auto* surface = control->Get<Surface>();
  return !control->Get<SpendsCoins>() && !control->Get<BackKey>() &&
         !(surface && surface->GetStyle() && !surface->GetStyle()->takesFocus);
}

}  // namespace

KeyboardFocus::KeyboardFocus(Runtime& runtime)
    : runtime(runtime), reach(runtime.System<Reach>()), memory(runtime.System<FocusMemory>()) {
  runtime.On(FrameStep::Input, runtime.lifetime, [this] { Update(); });
}

void KeyboardFocus::Update() {
  if (selectedByPointer) return;
  if (HasKeyboard()) {
    Object* const first = firstSelected.Get();
    if (!begins || selected == first) return;
    if (reach.Contains(first) && MayBeginOn(first)) return PassTo(*first);
    // What opens comes into view piece by piece. While no press counts yet, the focus may still begin elsewhere.
    if (runtime.System<PressGuard>().RefusesNext()) Begin();
    return;
  }
  Object* const last = memory.LastInReach();
  // Whoever still presses the key that has closed a pack doesn't want to buy the next one.
  if (last && last->Get<SpendsCoins>()) return Select(nullptr);
  const bool isThere = selected && selected->ActiveInHierarchy();
  const bool isBehindDialog = isThere && runtime.System<HitTest>().IsBehindDialog(*selected);
  // A dialog that opens again may have been left on a button on which it never begins.
  if (last && (!isBehindDialog || MayBeginOn(last))) return PassTo(*last);
  // A button that works for a while, or can't be used for another reason, keeps its place.
  if (!isThere || isBehindDialog) Begin();
}

void KeyboardFocus::Begin() {
  Object* const next = Beginning();
  if (!next || next == selected) return;
  PassTo(*next);
  begins = true;
}

Object* KeyboardFocus::Beginning() {
  std::vector<Object*> controls = reach.Controls();
  std::erase_if(controls, [](const Object* control) { return !MayBeginOn(control); });
  Object* const first = firstSelected.Get();
  const bool isComing = first && first->ActiveInHierarchy() && ControlAt(first) == first &&
                        MayBeginOn(first) && !runtime.System<HitTest>().IsBehindDialog(*first) &&
                        !std::ranges::count(controls, first);
  if (controls.empty() || isComing) return nullptr;
  Object* const main = std::ranges::count(controls, first) ? nullptr : reach.MainButton();
  return main ? main : &First(controls);
}

bool KeyboardFocus::HasKeyboard() { return reach.Contains(Selected()); }

void KeyboardFocus::LeaveToPointer(const Object* pressed) {
  selectedByPointer = true;
  if (!pressed || selected != pressed) Forget();
}

void KeyboardFocus::Forget() {
  memory.Forget();
  Select(nullptr);
}

void KeyboardFocus::CallTo(const Object& page) {
  const bool usesDialog = HasKeyboard() && runtime.System<HitTest>().IsBehindDialog(page);
  usesDialog ? memory.Forget() : Forget();
}

void KeyboardFocus::GoTo(Object& control) {
  if (auto* scroll = control.GetInParents<ScrollView>()) scroll->Reveal(control.transform);
  runtime.System<Pointer>().Leave();
  selectedByPointer = false;
  Select(&control);
}

void KeyboardFocus::PassTo(Object& control) {
  runtime.System<PressGuard>().RefuseNext(control);
  auto* const field = control.Get<InputField>();
  const std::size_t caret = field ? field->Caret() : 0;
  GoTo(control);
  if (field) field->Mark(caret, caret);  // he types on, and mustn't replace what he has written
}

void KeyboardFocus::ResumeFromPrice() {
  Object* const last = HasKeyboard() ? nullptr : memory.LastInReach();
  if (last && last->Get<SpendsCoins>() && !IsScrolledAway(*last)) PassTo(*last);
}

Object& KeyboardFocus::Enter(const std::vector<Object*>& controls, bool isBackwards) {
  // A control that disables itself when used, such as the mark of the open page, passes the focus to its neighbour.
  if (const Object* const own = Selected(); own && own->ActiveInHierarchy()) {
    const auto isBeside = [own](const Object* other) { return other->Parent() == own->Parent(); };
    auto next = std::ranges::find_if(controls, [&](const Object* other) {
      return isBeside(other) && (other->SiblingIndex() < own->SiblingIndex()) == isBackwards;
    });
    if (next == controls.end()) next = std::ranges::find_if(controls, isBeside);
    const auto* selectable = own->Get<Selectable>();
    if (selectable && !selectable->Interactable() && next != controls.end()) return **next;
  }
  Object* const last = memory.LastInReach();
  return std::ranges::count(controls, last) ? *last : First(controls);
}

Object& KeyboardFocus::First(const std::vector<Object*>& controls) {
  if (std::ranges::count(controls, firstSelected.Get())) return *firstSelected;
  // Nobody opens a page to leave it at once, and a list may be scrolled already.
  return *std::ranges::min(controls, {}, [](const Object* control) {
    return control->Get<BackKey>() ? 2 : IsScrolledAway(*control);
  });
}

void KeyboardFocus::Select(Object* object) {
  if (selected == object) return;
  begins = false;
  const Ref<Object> before = std::exchange(selected, object);
  const bool isSideStep = object && object->Get<SideStep>() && before && MayBeginOn(before.Get());
  if (object && !isSideStep) memory.Note(*object);
  if (auto* group = object ? object->GetInParents<ArrowGroup>() : nullptr) group->current = object;
  const auto tell = [](const Ref<Object>& told, void (Selectable::*operation)()) {
    if (!told) return;
    for (Selectable* control : told->GetAll<Selectable>()) Guarded([&] { (control->*operation)(); });
  };
  tell(before, &Selectable::OnDeselected);
  if (selected == object) tell(selected, &Selectable::OnSelected);
}
