#pragma once

#include <string_view>

#include "engine/scene/Component.h"

// Plays named states on independent layers; each state is a clip. It stands still while inactive.
// A state that is missing counts as current and played to its end, with a warning, so that nobody waits for
// it.
class Animator : public Component {
 public:
  // Blends from the present values to those of the state. Without `fromStart` a state that is current goes
  // on.
  void CrossFade(std::string_view state, float seconds, int layer = 0, bool fromStart = false);
  bool IsCurrent(std::string_view state, int layer = 0) const;
  float NormalizedTime(int layer = 0) const;  // of the current state; 1 or more: played once

  void SetTrigger(std::string_view name);
  void SetBool(std::string_view name, bool value);
  bool GetBool(std::string_view name) const;
};

// Plays one clip.
class ClipPlayer : public Component {
 public:
  void Play();
  void Stop();
  bool IsPlaying() const;
};
