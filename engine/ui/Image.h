#pragma once

#include <memory>

#include "base/Maths.h"
#include "engine/templates/Values.h"
#include "engine/ui/Graphic.h"

struct Sprite;

// Where a part of a sprite lies in its texture, as shares that count from the top.
Rect UvOf(const Sprite& sprite, const Rect& region);

// Shows a sprite. Without one it shows nothing and still catches hits.
class Image : public Graphic {
 public:
  enum class Draw {
    Simple,
    Sliced,  // the sprite's borders keep their size
    Tiled,   // repeated in its own size
    Filled,  // only a share of it
  };
  enum class FillFrom { Left, Right, Bottom, Top };

  static const std::shared_ptr<Sprite>& Plain();  // a white surface

  const std::shared_ptr<Sprite>& GetSprite() const { return sprite; }
  void SetSprite(std::shared_ptr<Sprite> value);
  void SetDraw(Draw value) { Set(draw, value); }
  void SetFill(float share) { Set(fill, Clamp01(share)); }  // 0 to 1
  void SetFillFrom(FillFrom value) { Set(fillFrom, value); }
  // Fits the sprite into the rectangle instead of stretching it.
  void SetKeepsAspect(bool value) { Set(keepsAspect, value); }

  void Build(Mesh& mesh, const Rect& rect) override;
  Vector2 NaturalSize() const override;

 private:
  std::shared_ptr<Sprite> sprite;
  Draw draw = Draw::Simple;
  FillFrom fillFrom = FillFrom::Left;
  float fill = 1;
  bool keepsAspect = false;
};

constexpr auto NamesOf(Image::Draw) {
  return NamedValues<Image::Draw>({{"simple", Image::Draw::Simple},
                                   {"sliced", Image::Draw::Sliced},
                                   {"tiled", Image::Draw::Tiled},
                                   {"filled", Image::Draw::Filled}});
}

constexpr auto NamesOf(Image::FillFrom) {
  return NamedValues<Image::FillFrom>({{"left", Image::FillFrom::Left},
                                       {"right", Image::FillFrom::Right},
                                       {"bottom", Image::FillFrom::Bottom},
                                       {"top", Image::FillFrom::Top}});
}
