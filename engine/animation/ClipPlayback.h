#pragma once

#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "engine/animation/AnimatedProperty.h"

// A clip on its way, on one object.
class ClipPlayback {
 public:
  ClipPlayback() = default;
  // Blends from the values that the object has now.
  ClipPlayback(std::shared_ptr<const AnimationClip> clip, Object& object, float fade);

  // Shows the values after that time and returns the calls that fell due.
  std::vector<std::string> Advance(float seconds);
  float NormalizedTime() const;  // 1 or more: played once
  // Whether nothing will change any more.
  bool IsAtRest() const {
    return !clip || (shown && !clip->loops && time >= std::max<double>(clip->length, fade));
  }

 private:
  struct Moving {
    const AnimationClip::Track* track;
    AnimatedProperty property;
    Vector4 before;
  };
  AnimationClip::Key ValueAt(const AnimationClip::Track& track, float at) const;

  std::shared_ptr<const AnimationClip> clip;
  std::vector<Moving> properties;
  float fade = 0;
  double time = 0;
  bool shown = false;
};
