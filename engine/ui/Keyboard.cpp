/*
 * Sends keys and typed text to what has the focus, and keys that it doesn't keep to
 * `UnhandledKeys`. `Press` skips letters without Control, since they arrive through `Write`, and
 * settles Tab, arrow groups and Return before the control gets the key. Return on the focus goes
 * through `Click`, which may only scroll to the control, and otherwise asks `PressGuard`.
 */
#include "engine/ui/Keyboard.h"

#include <algorithm>
#include <utility>

#include "engine/runtime/Runtime.h"
#include "engine/scene/Object.h"
#include "engine/ui/ArrowKeys.h"
#include "engine/ui/Handlers.h"
#include "engine/ui/HitTest.h"
#include "engine/ui/InputField.h"
#include "engine/ui/KeyMarks.h"
#include "engine/ui/KeyboardFocus.h"
#include "engine/ui/PressGuard.h"
#include "engine/ui/Reach.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UnhandledKeys.h"

Keyboard::Keyboard(Runtime& runtime)
    : runtime(runtime),
      hits(runtime.System<HitTest>()),
      reach(runtime.System<Reach>()),
      guard(runtime.System<PressGuard>()),
      focus(runtime.System<KeyboardFocus>()) {
  runtime.On(FrameStep::Present, runtime.lifetime, [this] { keysDown.clear(); });
}

bool Keyboard::TypesAhead() {
  const Object* const selected = focus.Selected();
  const auto* field = selected ? selected->Get<InputField>() : nullptr;
  return field && field->typesAhead && !hits.IsBehindDialog(*selected);
}

void Keyboard::Press(const KeyEvent& key) {
  const bool isWritten = key.key >= Key::A && !key.control;  // a letter, which comes to `Write` as well
  if (key.key == Key::None || isWritten) return;
  shift = key.shift;
  keysDown.push_back(key.key);
  // Read before `ReturnToKeys`, so that it tells how things stood before this key.
  const bool wasFocusSeen = !focus.IsSelectedByPointer();
  if (key.key != Key::Escape) focus.ReturnToKeys();  // Escape also serves those who click
  if (key.key == Key::Tab) return TabPressed.Dispatch();
  // Return is left out for a field that types ahead: while it is covered it takes text but can't
  // be submitted.
  const bool isTaken = focus.HasKeyboard() || (key.key != Key::Return && TypesAhead());
  const Ref<Object> selected = focus.Selected();
  auto* const group = isTaken ? selected->GetInParents<ArrowGroup>() : nullptr;
  if (group && group->Follow(*selected, key.key)) return;
  // Where the arrows have pressed already what has the focus, Return goes on to the main button.
  if (isTaken && key.key == Key::Return)
    return Click(group && group->Presses ? reach.MainButton() : selected.Get());
  // Asked before the key is sent, because handling it may change what the control would answer.
  const bool isKept = isTaken && std::ranges::any_of(selected->GetAll<IKeyboard>(),
                                                     [&](IKeyboard* own) { return own->Keeps(key.key); });
  if (isTaken) SendTo(selected, &IKeyboard::OnKey, key);
  if (!isKept) UnhandledKeys(runtime, wasFocusSeen).Take(key.key);
}

void Keyboard::ReleaseSpace() {
  // Covers a space typed into a field that has lost the focus since: letting go mustn't press what
  // has it now. The flag is cleared in any case, so it serves for one release.
  const bool wasTyped = std::exchange(hasTypedSpace, false);
  if (focus.HasKeyboard() && !wasTyped && !focus.Selected()->Get<InputField>()) Press({Key::Return});
}

void Keyboard::Click(Object* control) {
  if (control && IsScrolledAway(*control))
    return focus.GoTo(*control);  // shows first what the next press is for
  if (control && guard.Accepts(*control)) SendTo(control, &IKeyboard::OnKey, KeyEvent{Key::Return});
}

void Keyboard::Write(std::string_view written) {
  if (!focus.HasKeyboard() && !TypesAhead()) return;
  const Ref<Object> selected = focus.Selected();
  if (written == " ") hasTypedSpace = selected->Get<InputField>() != nullptr;
  guard.Forget();  // whoever writes has seen where he is, and may submit at once
  SendTo(selected, &IKeyboard::OnText, written);
}

bool Keyboard::WentDown(Key key) const {
  return std::find(keysDown.begin(), keysDown.end(), key) != keysDown.end();
}
