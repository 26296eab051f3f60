#pragma once

#include <array>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/Color.h"
#include "base/Vector.h"

class Texture;

// A kind of text: font, size in units and how it is set.
struct TextStyle {
  std::string name;
  std::string font;  // a name of the theme's fonts
  float size = 58;
  bool capitals = false;
  float lineHeight = 1.2f;  // share of the size
};

// The outline of a surface. Sides are upright or cut on the theme's one slope.
struct Shape {
  bool leftLeans = false;
  bool rightLeans = false;
  std::array<float, 4> radius{};  // bottom left, top left, top right, bottom right
};

// What a style looks like in one state.
struct Look {
  Color fill = Color::Clear;
  std::shared_ptr<Texture> foil;  // instead of the plain fill
  Color stripes = Color::Clear;   // leaning stripes that run across the fill while the control is busy
  Color ink = Color::White;       // for the text and icons on it
  Color shadow = Color::Clear;    // the same shape, hard, behind it
  Vector2 shadowOffset;
  Vector2 shift;  // of the surface with everything on it
  Color outline = Color::Clear;
  float outlineWidth = 0;
  Color gap = Color::Clear;  // between surface and outline
  float gapWidth = 0;
};

// States of a control. A style that doesn't describe one looks as it does at rest.
enum class LookState { Rest, Pressed, Focus, Disabled, Busy, On };

// A named way to draw an element: `style="primary"` in a template.
struct Style {
  std::string name;
  Shape shape;
  const TextStyle* text = nullptr;  // for the label on it
  float height = 0;                 // 0 = as the template says
  float padding = 0;                // left and right of the label
  std::array<Look, 6> looks;

  const Look& In(LookState state) const { return looks[static_cast<std::size_t>(state)]; }
};

// Colours, fonts, text kinds and styles, from one file. All names that a template or a screen uses for its
// looks are defined there. An unknown name is an error line and the default.
class Theme {
 public:
  // Throws `TemplateError` with file and line when the file is wrong.
  static std::shared_ptr<const Theme> Load(const std::filesystem::path& file);

  // "#RRGGBB", or the name of one of the theme's colours.
  Color GetColor(std::string_view nameOrCode) const;
  const TextStyle& Text(std::string_view name) const;
  const Style& GetStyle(std::string_view name) const;
  bool HasStyle(std::string_view name) const;

  struct Font {
    std::string name;
    std::vector<std::filesystem::path> files;  // the first that has a character draws it
  };
  const std::vector<Font>& Fonts() const { return fonts; }
  float Slope() const { return slope; }  // shift of an upper edge to the right, as a share of the height

 private:
  std::vector<Font> fonts;
  std::map<std::string, Color, std::less<>> colors;
  std::map<std::string, TextStyle, std::less<>> texts;
  std::map<std::string, Style, std::less<>> styles;
  float slope = 0;
};
