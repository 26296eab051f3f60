/*
 * Keeps a list of controls that had the focus, the latest at the end, and searches it backwards
 * for one that can be used again. An entry holds a reference and, after `Trace`, a path of sibling
 * indices that stands in once the control is destroyed. Leaving a screen files the list under its
 * visit; coming back puts it in front of the current one.
 */
#include "engine/ui/FocusMemory.h"

#include <algorithm>
#include <iterator>
#include <ranges>

#include "engine/runtime/Runtime.h"
#include "engine/scene/Object.h"
#include "engine/scene/Scene.h"
#include "engine/ui/BoxCollider.h"
#include "engine/ui/HitTest.h"
#include "engine/ui/KeyMarks.h"
#include "engine/ui/KeyboardFocus.h"
#include "engine/ui/Reach.h"

FocusMemory::FocusMemory(Runtime& runtime)
    : runtime(runtime), hits(runtime.System<HitTest>()), reach(runtime.System<Reach>()) {}

void FocusMemory::Entry::Trace(const std::string& screen) {
  if (!control) return;
  siblingIndices.clear();
  std::size_t count = 0;
  for (const Object* object = control.Get(); object; object = object->Parent()) {
    if (object->name == screen) count = siblingIndices.size();
    siblingIndices.push_back(object->SiblingIndex());
  }
  // Drops the index of the screen itself and those above it. For child 2 of a panel that is child
  // 0 of the screen, [2, 0] is left, which `Find` walks from the back.
  siblingIndices.resize(count);
}

Object* FocusMemory::Entry::Find(const std::string& screen) const {
  if (control || siblingIndices.empty()) return control.Get();
  Object* object = Scene::Current().Find(screen);
  for (auto index = siblingIndices.rbegin(); object && index != siblingIndices.rend(); ++index)
    object = *index < std::ssize(object->Children()) ? object->Children()[*index] : nullptr;
  return object;
}

void FocusMemory::Note(Object& control) {
  // Without a popup only what the 3D scene hides for a while can still be returned to.
  const bool hasLayerBelow = hits.HasLayerBelow();
  // An entry also goes if its control is in reach, since the new one stands for that layer from
  // now on.
  std::erase_if(history, [&](const Entry& entry) {
    Object* const left = entry.Find(visit.first);
    const bool isBelow = hasLayerBelow && left && hits.IsBehindDialog(*left);
    return !left || !(isBelow || left->Get<BoxCollider>()) || reach.Contains(left);
  });
  history.push_back({&control});
}

Object* FocusMemory::LastInReach() {
  for (const Entry& entry : std::views::reverse(history)) {
    Object* const left = entry.Find(visit.first);
    if (reach.Contains(left)) return left;
    // On the first or last page, the button that led there passes the focus to the one that turns back.
    if (!left || !TurnsPages(*left) || (left->ActiveInHierarchy() && ControlAt(left) == left)) continue;
    for (Object* other : left->Parent()->Children())
      if (IsPageButton(other) && reach.Contains(other)) return other;
  }
  return nullptr;
}

void FocusMemory::BeforeRebuild() {
  for (Entry& entry : history) entry.Trace(visit.first);
}

void FocusMemory::LeaveScreen() {
  BeforeRebuild();
  leftScreens[std::exchange(visit, {})] = history;
  runtime.System<KeyboardFocus>().Forget();
}

void FocusMemory::EnterScreen(Visit entered, bool isBack) {
  visit = std::move(entered);
  const auto& left = leftScreens[visit];
  // In front, because the lowest layer comes first: `LastInReach` tries what was noted since
  // before these.
  if (isBack) history.insert(history.begin(), left.begin(), left.end());
}
