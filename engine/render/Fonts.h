#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "base/Vector.h"

class Runtime;
struct Markup;
struct TextStyle;
typedef struct _cairo cairo_t;

// A text broken into lines, in units of its font size. It doesn't depend on where and how large the text is shown. y
// points up from the baseline of the first line.
struct TextLayout {
  struct Glyph {
    std::uint32_t index;
    float x, y;  // from the cluster's origin on the baseline
  };
  struct Cluster {
    std::size_t from, to;  // bytes of the text
    std::uint32_t firstGlyph, glyphCount;
    std::uint16_t font;  // index, for `Fonts::Draw`
    std::uint16_t line;
    bool visible;
    bool fromRight;  // its text runs from right to left
    float x;         // of its origin, from the left end of its line
    float advance;
    Rect ink;  // the bounds of what is drawn, from the origin
  };
  struct Line {
    std::size_t from, to;
    float baseline;
    float width;
    bool fromRight;
  };

  std::vector<Glyph> glyphs;
  std::vector<Cluster> clusters;  // in the order of the text
  std::vector<Line> lines;
  float width = 0;      // of the longest line
  float capHeight = 0;  // of a capital letter
  float ascent = 0;     // of the first line, and `descent` of the last one
  float descent = 0;
  float lineDistance = 0;
};

// The theme's fonts, loaded from their files, and the layout of texts in them.
class Fonts {
 public:
  explicit Fonts(Runtime& runtime);
  ~Fonts();

  struct Options {
    float size;
    float width = 0;                 // longer lines are broken; 0 = only at line ends
    bool cuts = false;               // ends a longer line with an ellipsis instead of breaking it
    bool strictlyFromRight = false;  // keeps the order of the characters; see RightToLeft.h
  };
  TextLayout LayOut(const Markup& markup, const TextStyle& style, const Options& options);

  // Draws one cluster in white, scaled by `factor`, with its origin at `pen` in pixels from the upper left corner.
  void Draw(cairo_t* context, const TextLayout& layout, const TextLayout::Cluster& cluster, float factor,
            Vector2 pen) const;

 private:
  struct Library;
  std::unique_ptr<Library> library;
};
