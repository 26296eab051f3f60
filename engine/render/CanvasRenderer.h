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

// Draws the active canvases in their order: only the part of the frame that has changed, and nothing while nothing
// changes.
class CanvasRenderer {
 public:
  explicit CanvasRenderer(Runtime& runtime);

  // The frame that the player sees; empty without a device.
  Pixels TakePicture();
  // The same without waiting for the device. Changes that were skipped so far are drawn first. The future isn't valid
  // when there is no frame.
  std::shared_future<Pixels> RequestPicture();
  int FramesDrawn() const { return frames; }  // since the start

  // Draws what a camera sees into its target at once; see `Camera::Render`.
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
  std::shared_ptr<Texture> frame;  // kept, so that only parts of it have to be redrawn
  int frames = 0;
  PixelRect damage;                                     // since the last drawn frame
  std::deque<std::shared_future<void>> framesInFlight;  // frames that the device hasn't finished
  std::shared_future<void> firstFrame;                  // of a new screen; the clock waits for it
  std::uint64_t orderVersion = 0;                       // of the drawing order in the last frame
};
