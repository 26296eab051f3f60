#pragma once

#include <memory>

#include "engine/ui/Graphic.h"

class Texture;

// Promises that its rectangle is covered by opaque graphics, itself or those drawn after it. While it fills the screen
// and isn't faded, nothing before it is drawn.
class Cover : public Graphic {
 public:
  Rect Solid() const override { return GetTransform().LocalRect(); }
};

// The floor of a 3D scene: an opaque picture in the middle, whose edge pixels continue to the sides. A vector picture
// is rendered once at its own size, however near the camera comes.
class Floor : public Cover {
 public:
  void SetTexture(std::shared_ptr<Texture> value);
  void SetPictureSize(Vector2 value);

  void Build(Mesh& mesh, const Rect& rect) override;

 private:
  std::shared_ptr<Texture> texture;
  Vector2 pictureSize{1, 1};
};
