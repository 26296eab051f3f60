#pragma once

#include "engine/device/KeyValueStore.h"

class Clock;
class Runtime;

// The player's small settings. They lie in clear text, so no secret belongs here (see Credentials.h).
//
//   auto& preferences = runtime.System<Preferences>();
//   preferences.SetInt("soundEffect", 1);
//
// A change is written within a second, when the program is paused and when it ends. The file appears complete
// or not at all, so after a power failure the last complete one counts.
class Preferences final : public KeyValueStore {
 public:
  explicit Preferences(Runtime& runtime);
  ~Preferences() override;

 private:
  void Changed() override;
  void Save();

  const Clock& clock;
  std::string file;
  bool dirty = false;
  double due = 0;
};
