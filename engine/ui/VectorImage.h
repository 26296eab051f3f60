#pragma once

#include <memory>

#include "engine/ui/Graphic.h"

class Picture;

// Shows a vector picture, as large as its rectangle allows. Without one it shows nothing and still catches hits.
class VectorImage : public Graphic {
 public:
  const std::shared_ptr<Picture>& GetPicture() const { return picture; }
  void SetPicture(std::shared_ptr<Picture> value);
  void SetKeepsAspect(bool value) { Set(keepsAspect, value); }  // otherwise it is stretched
  // Where it stands in the room that is left: (0, 0) = lower left, (1, 1) = upper right.
  void SetAlignment(Vector2 value) { Set(alignment, value); }
  Vector2 Alignment() const { return alignment; }

  void Build(Mesh& mesh, const Rect& rect) override;
  Vector2 NaturalSize() const override;

 private:
  std::shared_ptr<Picture> picture;
  Vector2 alignment{0.5f, 0.5f};
  bool keepsAspect = true;
};
