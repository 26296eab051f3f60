#pragma once

#include <memory>

#include "engine/ui/Graphic.h"

class Texture;

// Shows a texture. Without one it shows nothing and still catches hits.
class RawImage : public Graphic {
 public:
  const std::shared_ptr<Texture>& GetTexture() const { return texture; }
  void SetTexture(std::shared_ptr<Texture> value);

  void Build(Mesh& mesh, const Rect& rect) override;
  Vector2 NaturalSize() const override;

 private:
  std::shared_ptr<Texture> texture;
};
