#pragma once

#include <memory>

#include "engine/ui/Graphic.h"

class Picture;
class Texture;
struct Sprite;

// Shows a sprite, or a plain surface when `SetSprite(Image::Plain())`. Without a sprite it shows nothing and
// still catches hits.
class Image : public Graphic {
 public:
  enum class Draw {
    Simple,
    Sliced,  // the borders keep their size
    Tiled,
    Filled,  // only a part, see `SetFill`
  };
  enum class FillFrom { Left, Right, Bottom, Top, Clockwise, CounterClockwise };

  static const std::shared_ptr<Sprite>& Plain();  // a white surface

  const std::shared_ptr<Sprite>& GetSprite() const { return sprite; }
  void SetSprite(std::shared_ptr<Sprite> value);
  Draw GetDraw() const { return draw; }
  void SetDraw(Draw value);
  float Fill() const { return fill; }
  void SetFill(float share);  // 0 to 1
  FillFrom GetFillFrom() const { return fillFrom; }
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
