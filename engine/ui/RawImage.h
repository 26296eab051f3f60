#pragma once

#include <memory>

#include "engine/ui/Graphic.h"

class Texture;

// Shows a texture, or a part of it. Without one it shows nothing and still catches hits.
class RawImage : public Graphic {
 public:
  const std::shared_ptr<Texture>& GetTexture() const { return texture; }
  void SetTexture(std::shared_ptr<Texture> value);
  // The part that is shown, as shares of the texture from its lower left corner.
  const Rect& Part() const { return part; }
  void SetPart(const Rect& shares);

  void Build(Mesh& mesh, const Rect& rect) override;
  Vector2 NaturalSize() const override;

 private:
  std::shared_ptr<Texture> texture;
  Rect part{0, 0, 1, 1};
};
