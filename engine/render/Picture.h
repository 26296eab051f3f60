#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "base/Vector.h"

typedef struct _cairo cairo_t;

// A vector picture (SVG). It is rendered for each size at which it is shown, so it is always sharp. Shared, and
// compared by identity. Prefer `fill-opacity` in it: for `opacity` the library makes a surface as large as the picture.
class Picture {
 public:
  // Throws `PictureError` if the text isn't an SVG.
  static std::shared_ptr<Picture> Parse(std::string_view svg, std::string name);
  ~Picture();

  const std::string& Name() const { return name; }
  Vector2 Size() const { return size; }                      // in the units of the SVG
  void Draw(cairo_t* context, int width, int height) const;  // on any thread

 private:
  Picture() = default;
  struct Drawing;
  std::string name;
  Vector2 size;
  std::unique_ptr<Drawing> drawing;
};
