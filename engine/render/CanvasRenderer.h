#pragma once

#include <deque>
#include <future>
#include <memory>

#include "engine/render/Atlas.h"
#include "engine/render/DrawListBuilder.h"
#include "engine/render/Texture.h"

class Camera;
class Runtime;
class Screen;

// Draws the active canvases in their order. While nothing changes nothing is drawn, and otherwise only the part of
// the picture that looks different.
class CanvasRenderer {
 public:
  explicit CanvasRenderer(Runtime& runtime);

  // The picture as the player sees it; empty without a way to draw.
  Pixels TakePicture();
  // The same without waiting, and also when the device is behind and has missed it. Not valid without a picture.
  std::shared_future<Pixels> RequestPicture();
  int FramesDrawn() const { return frames; }  // since the start

  // What a camera sees, now, into its target; see `Camera::Render`.
  void Render(const Camera& camera);

 private:
  void Draw();
  void DrawChanged();
  void Present();
  bool CanDrawFrame();

  Runtime& runtime;
  Screen& screen;
  Atlas atlas;
  DrawListBuilder builder;
  std::shared_ptr<Texture> frame;  // stays from frame to frame
  int frames = 0;
  PixelRect damage;                                     // since the last picture
  std::deque<std::shared_future<void>> framesInFlight;  // pictures that the device hasn't finished
  std::shared_future<void> firstFrame;                  // the one for which the clock waits
  std::uint64_t orderVersion = 0;                       // of the drawing order in the last picture
};
