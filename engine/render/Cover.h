#pragma once

#include <memory>

#include "engine/ui/Graphic.h"

class Texture;

// Promises that its rectangle is painted over without a gap, by itself or by what follows it. While it fills the screen
// and isn't faded, nothing that comes before it is drawn.
class Cover : public Graphic {
 public:
  Rect Solid() const override { return GetTransform().LocalRect(); }
};

// The ground of a 3D scene: an opaque picture in the middle, whose outermost points go on to the edges. A vector picture
// is drawn once, in its own size, however near the camera comes.
class Floor : public Cover {
 public:
  void SetTexture(std::shared_ptr<Texture> value);
  void SetPictureSize(Vector2 value);

  void Build(Mesh& mesh, const Rect& rect) override;

 private:
  std::shared_ptr<Texture> texture;
  Vector2 pictureSize{1, 1};
};
