#pragma once

#include <vector>

#include "base/Promise.h"
#include "engine/render/Texture.h"

class Runtime;

// Screenshots for the player to keep. The main thread never waits for one.
class ScreenCapture {
 public:
  using Shot = std::shared_ptr<const Pixels>;  // shared, because copying one would hold up the main thread

  explicit ScreenCapture(Runtime& runtime);

  // The next frame: this one, unless it has been drawn already. The picture is opaque, and black without a device.
  Promise<Shot> Take();

 private:
  void Capture();

  Runtime& runtime;
  std::vector<Promise<Shot>::Resolver> waiting;
};

// Every pixel is the mean of all source pixels that it covers, so that thin lines and letters stay readable.
Pixels Scaled(const Pixels& source, int width, int height);
