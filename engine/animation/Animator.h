#pragma once

#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/AnimatorStates.h"
#include "engine/animation/ClipPlayback.h"
#include "engine/animation/Stepped.h"
#include "engine/templates/Field.h"
#include "engine/ui/ControlEvent.h"

// Plays named states on independent layers, while it is active. AnimatorStates.h tells of their files.
//
// A state that is missing counts as current and played to its end, so that nobody waits for it.
class Animator : public Stepped<FrameStep::Animators> {
 public:
  Field<AnimatorStates> States{this, "states", Optional};
  ControlEvent<std::string> Called;  // by a clip, with the call's name

  // Blends from the present values to those of the state. A state that is current goes on, unless it is to
  // play from its start.
  void CrossFade(std::string_view state, float seconds, int layer = 0, bool fromStart = false);
  bool IsCurrent(std::string_view state, int layer = 0) const;
  float NormalizedTime(int layer = 0) const;  // of the current state; 1 or more: played once

  // Both lead to another state in the next step, as the file says.
  void SetTrigger(std::string_view name);
  void SetBool(std::string_view name, bool value);
  bool GetBool(std::string_view name) const { return flags.contains(name); }

  void Step(float seconds) override;

 private:
  struct Layer {
    std::string state;
    ClipPlayback playback;
  };
  const AnimatorStates::Layer* Find(std::size_t layer) const;
  void Play(std::size_t layer, std::string_view state, float fade);
  void FollowChanges(std::size_t layer, std::set<std::string>& used);

  std::vector<Layer> layers;
  std::set<std::string, std::less<>> triggers, flags;
};

// Plays the first state of a file when told to.
class ClipPlayer : public Stepped<FrameStep::Animators> {
 public:
  Field<AnimatorStates> States{this, "states", Optional};
  ControlEvent<std::string> Called;

  void Play();  // from the start
  void Stop();
  bool IsPlaying() const { return playing; }

  void Step(float seconds) override;

 private:
  ClipPlayback playback;
  bool playing = false;
};
