#pragma once

#include <memory>
#include <vector>

#include "engine/render/Atlas.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Graphic.h"

class Texture;

// Promises that its rectangle is covered by opaque graphics, itself or those drawn after it. While it fills the screen
// and isn't faded, nothing before it is drawn.
class Cover : public Graphic {
 public:
  Rect Solid() const override { return GetTransform().LocalRect(); }
};

// The floor of a 3D scene: an opaque picture in the middle, whose edge pixels continue to the sides. A vector picture
// is rendered once at its own size, however near the camera comes. All of it at once would hold up the scene's first
// frame, so that frame shows a coarse one, and strips of the fine one replace it one by one.
class Floor : public Cover {
 public:
  void SetTexture(std::shared_ptr<Texture> value);
  void SetPictureSize(Vector2 value);

  void Update() override;
  void Build(Mesh& mesh, const Rect& rect) override;

 private:
  std::shared_ptr<Texture> texture;
  Atlas::Region coarse;
  std::vector<Atlas::Region> strips;  // of the fine picture from its top; the last may not be rendered yet
  std::size_t shown = 0;              // strips
  Vector2 pictureSize{1, 1};
};
