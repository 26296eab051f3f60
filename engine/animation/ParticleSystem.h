#pragma once

#include "engine/scene/Component.h"

// Moving sprites for sparkles and bursts.
class ParticleSystem : public Component {
 public:
  void Play();
  void Stop();  // those on their way finish it
  bool IsPlaying() const;
};
