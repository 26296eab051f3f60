#pragma once

#include <memory>
#include <string>

#include "base/Vector.h"
#include "engine/render/Texture.h"

// A region of a texture, shown by images. Shared, and compared by identity.
struct Sprite {
  std::string name;
  std::shared_ptr<Texture> texture;
  Rect region;                // in pixels of the texture, from its lower left corner
  Vector2 pivot{0.5f, 0.5f};  // share of the region
  // Widths of the borders that keep their size when the sprite is drawn sliced.
  struct Border {
    float left = 0, bottom = 0, right = 0, top = 0;
  } border;

  // Covers the whole texture.
  static std::shared_ptr<Sprite> Of(std::shared_ptr<Texture> texture);
};
