#pragma once

#include <memory>

#include "engine/ui/Graphic.h"

class Picture;
class Texture;

// A picture cut off at the outline of the surface it lies on, including slanted sides and round corners. It fills its
// own rectangle, which may be larger than the surface's.
class Poster : public Graphic {
 public:
  void SetPicture(std::shared_ptr<Picture> value);
  void SetTexture(std::shared_ptr<Texture> value);  // for downloaded pictures, instead of `SetPicture`
  // How far it may reach above the surface, in units, so that a player's head stands out.
  void SetRises(float value);

  void Build(Mesh& mesh, const Rect& rect) override;

 private:
  std::shared_ptr<Picture> picture;
  std::shared_ptr<Texture> texture;  // if it isn't a vector picture
  float rises = 0;
};
