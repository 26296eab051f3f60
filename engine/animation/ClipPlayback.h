#pragma once

#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "engine/animation/AnimatedProperty.h"

// Plays one clip on one object.
class ClipPlayback {
 public:
  ClipPlayback() = default;
  // Blends from the object's current values during the first `fade` seconds.
  ClipPlayback(std::shared_ptr<const AnimationClip> clip, Object& object, float fade);

  // Moves on by `seconds`, sets the properties and returns the calls that were passed.
  std::vector<std::string> Advance(float seconds);
  float NormalizedTime() const;  // from 1 on the clip has played to its end
  // Whether nothing changes from now on.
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
