#pragma once

#include <vector>

#include "base/Promise.h"
#include "engine/render/Texture.h"

class Runtime;

// Pictures of the screen for the player to keep. The main thread never waits for one.
class ScreenCapture {
 public:
  using Shot = std::shared_ptr<const Pixels>;  // too large to copy on the main thread

  explicit ScreenCapture(Runtime& runtime);

  // The next picture that is finished: this frame's, unless that has been drawn already. It is opaque, and black
  // without a way to draw.
  Promise<Shot> Take();

 private:
  void Capture();

  Runtime& runtime;
  std::vector<Promise<Shot>::Resolver> waiting;
};

// Each point is the mean of all that it covers, so that thin lines and letters don't fall apart.
Pixels Scaled(const Pixels& source, int width, int height);
