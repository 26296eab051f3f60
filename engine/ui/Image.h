#pragma once

#include <memory>

#include "engine/templates/Values.h"
#include "engine/ui/Graphic.h"

struct Sprite;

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
  void SetDraw(Draw value);
  void SetFill(float share);  // 0 to 1
  void SetFillFrom(FillFrom value);
  void SetKeepsAspect(bool value);  // fits the sprite into the rectangle instead of stretching it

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
