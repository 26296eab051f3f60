/*
 * Keeps the preferences in one JSON file, read at the start and rewritten whole after changes.
 */
#include "engine/device/Preferences.h"

#include "engine/device/Files.h"
#include "engine/runtime/Runtime.h"

Preferences::Preferences(Runtime& runtime)
    : clock(runtime.clock), file(runtime.System<Folders>().Persistent() + "/preferences.json") {
  if (const auto text = Files::Read(file)) FromText(*text);
  runtime.On(FrameStep::EndOfFrame, runtime.lifetime, [this] {
    if (dirty && clock.UnscaledTime() >= due) Save();
  });
  runtime.OnPause(runtime.lifetime, [this](bool paused) {
    if (paused) Save();
  });
}

Preferences::~Preferences() {
  Guarded([this] { Save(); });
}

void Preferences::Changed() {
  // Later changes don't move the time: with changes at 5.0 and 5.8, saving is due at 6.0.
  if (!dirty) due = clock.UnscaledTime() + 1;
  dirty = true;
}

void Preferences::Save() {
  if (!dirty) return;
  // Set before the write, which may throw and then leaves `dirty` true.
  due = clock.UnscaledTime() + 30;  // should the disk be full
  Files::Write(file, ToText());
  dirty = false;
}
