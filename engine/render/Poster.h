#pragma once

#include <memory>

#include "engine/ui/Graphic.h"

class Picture;
class Texture;

// A picture that is cut off by the surface it stands on, leaning sides and round corners included. It fills
// its own rectangle, which may reach beyond the surface's.
class Poster : public Graphic {
 public:
  void SetPicture(std::shared_ptr<Picture> value);
  void SetTexture(std::shared_ptr<Texture> value);  // instead, for what is downloaded
  // How far it may stand out above the surface: a head breaks the frame.
  void SetRises(float value);

  void Build(Mesh& mesh, const Rect& rect) override;

 private:
  std::shared_ptr<Picture> picture;
  std::shared_ptr<Texture> texture;  // of points
  float rises = 0;
};
