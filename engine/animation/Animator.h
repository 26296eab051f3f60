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

// Plays named states on independent layers, while it is active. AnimatorStates.h describes their files.
//
// A missing state counts as current and as played to its end, so that callers don't wait for it for ever.
class Animator : public Stepped<FrameStep::Animators> {
 public:
  Field<AnimatorStates> States{this, "states", Optional};
  ControlEvent<std::string> Called;  // raised by `<Call>` in a clip, with its name

  // Blends from the current values to those of the state. A state that is already playing goes on, unless `fromStart`
  // is set.
  void CrossFade(std::string_view state, float seconds, int layer = 0, bool fromStart = false);
  bool IsCurrent(std::string_view state, int layer = 0) const;
  float NormalizedTime(int layer = 0) const;  // of the current state; from 1 on it has played to its end

  // Inputs for the `<Go>` elements of the file, which choose the next state in the next step.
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

// Plays the first state of a file on request.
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
