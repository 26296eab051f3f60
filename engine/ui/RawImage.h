#pragma once

#include <memory>

#include "engine/ui/Graphic.h"

class Texture;

// Shows a texture, or a part of it. Without one it shows nothing and still catches hits.
class RawImage : public Graphic {
 public:
  const std::shared_ptr<Texture>& GetTexture() const { return texture; }
  void SetTexture(std::shared_ptr<Texture> value);
  const Rect& Part() const { return part; }
  void SetPart(
      const Rect& share);  // of the texture, 0 to 1 from its lower left corner; beyond that it repeats

  void Build(Mesh& mesh, const Rect& rect) override;
  Vector2 NaturalSize() const override;

 private:
  std::shared_ptr<Texture> texture;
  Rect part{0, 0, 1, 1};
};
