#include "engine/ui/KeyboardFocus.h"

#include <algorithm>
#include <utility>

#include "engine/runtime/Runtime.h"
#include "engine/scene/Object.h"
#include "engine/ui/ArrowKeys.h"
#include "engine/ui/FocusMemory.h"
#include "engine/ui/KeyMarks.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/PressGuard.h"
#include "engine/ui/Reach.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Selectable.h"

KeyboardFocus::KeyboardFocus(Runtime& runtime)
    : runtime(runtime), reach(runtime.System<Reach>()), memory(runtime.System<FocusMemory>()) {
  runtime.On(FrameStep::Input, runtime.lifetime, [this] {
    if (selectedByPointer || HasKeyboard()) return;
    if (Object* const back = memory.LastInReach()) PassTo(*back);
  });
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

void KeyboardFocus::GoTo(Object& control) {
  if (auto* scroll = control.GetInParents<ScrollView>()) scroll->Reveal(control.transform);
  runtime.System<Pointer>().Leave();
  selectedByPointer = false;
  Select(&control);
}

void KeyboardFocus::PassTo(Object& control) {
  runtime.System<PressGuard>().RefuseNext(control);
  GoTo(control);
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
  for (Object* const wanted : {memory.LastInReach(), firstSelected.Get()})
    if (std::ranges::count(controls, wanted)) return *wanted;
  // Nobody opens a page to leave it at once, and a list may be scrolled already.
  return *std::ranges::min(controls, {}, [](const Object* control) {
    return control->Get<BackKey>() ? 2 : IsScrolledAway(*control);
  });
}

void KeyboardFocus::Select(Object* object) {
  if (selected == object) return;
  const Ref<Object> before = std::exchange(selected, object);
  if (object) memory.Note(*object);
  if (auto* group = object ? object->GetInParents<ArrowGroup>() : nullptr) group->current = object;
  const auto tell = [](const Ref<Object>& told, void (Selectable::*operation)()) {
    if (!told) return;
    for (Selectable* control : told->GetAll<Selectable>()) Guarded([&] { (control->*operation)(); });
  };
  tell(before, &Selectable::OnDeselected);
  if (selected == object) tell(selected, &Selectable::OnSelected);
}
