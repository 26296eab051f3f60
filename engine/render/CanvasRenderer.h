#pragma once

#include <memory>

#include "engine/render/Texture.h"

class Runtime;

// Draws the active canvases in their order. What didn't change is neither built nor uploaded again, and while
// nothing at all changes nothing is drawn.
class CanvasRenderer {
 public:
  explicit CanvasRenderer(Runtime& runtime);
  ~CanvasRenderer();

  // The picture as the player sees it; empty without a way to draw.
  Pixels TakePicture();
  int PicturesDrawn() const;  // since the start

 private:
  struct Scene;
  std::unique_ptr<Scene> scene;
};
