#pragma once

#include <deque>
#include <future>
#include <memory>

#include "engine/render/Atlas.h"
#include "engine/render/Painting.h"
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
  std::shared_future<Pixels> OrderPicture();
  int PicturesDrawn() const { return pictures; }  // since the start

  // What a camera sees, now, into its target; see `Camera::Render`.
  void Render(const Camera& camera);

 private:
  void Draw();
  void DrawChanged();
  void Show();
  bool HasRoom();

  Runtime& runtime;
  Screen& screen;
  Atlas atlas;
  Painting painting;
  std::shared_ptr<Texture> picture;  // stays from frame to frame
  int pictures = 0;
  PointRect changed;                              // since the last picture
  std::deque<std::shared_future<void>> underway;  // pictures that the device hasn't finished
  std::shared_future<void> opening;               // the one for which the clock waits
  std::uint64_t arrangement = 0;                  // of the drawing order in the last picture
};
