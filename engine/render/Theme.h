#pragma once

#include <array>
#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Color.h"
#include "base/Vector.h"
#include "engine/render/SurfaceMotion.h"
#include "engine/templates/Values.h"

class Runtime;
class Texture;

// A kind of text: its font, its size in units, and how it is set.
struct TextStyle {
  std::string name;
  std::string font;  // one of the theme's
  float size = 62;
  float line = 0;  // distance of two lines as a share of the size; 0 = as the font says
  bool capitals = false;
};

// Bands of light on metal, cut on the slope.
struct Foil {
  std::shared_ptr<Texture> texture;
  float length = 0;  // after which they repeat, in units
};

// States of a control. A style that says nothing about one looks as it does at rest; only `Highlighted`, under
// the pointer, then has the fill halfway to the pressed one.
enum class LookState { Rest, Highlighted, Pressed, Focus, Disabled, Busy, On };
constexpr std::size_t LookStateCount = 7;
constexpr auto NamesOf(LookState) {
  return NamedValues<LookState>({{"rest", LookState::Rest},
                                 {"highlighted", LookState::Highlighted},
                                 {"pressed", LookState::Pressed},
                                 {"focus", LookState::Focus},
                                 {"disabled", LookState::Disabled},
                                 {"busy", LookState::Busy},
                                 {"on", LookState::On}});
}

// What a style looks like in one state. Colours that are not given show nothing.
struct Look {
  std::array<float, 4> radius{};  // of the corners: lower left, upper left, upper right, lower right
  bool leftLeans = false;         // cut on the theme's slope
  bool rightLeans = false;
  std::array<float, 4> grow{};  // beyond the element's rectangle: left, down, right, up

  Color fill = Color::Clear;
  const Foil* foil = nullptr;    // instead of the plain fill
  Color done = Color::Clear;     // for the share of a task that is reached
  Color stripes = Color::Clear;  // on the slope, across the fill
  float stripeWidth = 0;
  float stripeDistance = 0;
  bool stripesRun = false;  // to the right
  float barWidth = 0;       // draws a row of bars instead of one surface
  float barDistance = 0;

  Vector2 shadow;  // where the hard shadow falls; (0, 0) = none
  Color outline = Color::Clear;
  float outlineWidth = 0;
  Color gap = Color::Clear;  // between fill and outline
  float gapWidth = 0;

  Color ink = Color::White;     // of text and icons on the element
  std::optional<Color> accent;  // of the icons, when they differ
  Vector2 shift;                // of the element with everything on it
};

// A named way to draw an element: `style="primary"` in a template.
struct Style {
  std::string name;
  const TextStyle* text = nullptr;  // of the label on it, unless that has its own
  float padding = 0;                // free room left and right of the label
  float iconSize = 0;
  bool takesReturn = false;  // a layer's only button of that kind, while nothing has the focus
  Entrance entrance = Entrance::None;
  std::array<Look, LookStateCount> looks;

  const Look& In(LookState state) const { return looks[static_cast<std::size_t>(state)]; }
};

// Colours, fonts, kinds of text and styles, all from one file: `theme.xml` below the resources. A mistake in
// it is an error line with file and line, and what is wrong keeps its default.
class Theme {
 public:
  explicit Theme(Runtime& runtime);
  explicit Theme(const std::filesystem::path& file);
  ~Theme();

  std::optional<Color> FindColor(std::string_view name) const;
  const TextStyle* FindText(std::string_view name) const;
  const Style* FindStyle(std::string_view name) const;
  const Foil* FindFoil(std::string_view name) const;
  Color GetColor(std::string_view name) const;  // none is an error line, and white

  struct Font {
    std::string name;
    std::vector<std::string> files;  // the first that has a character draws it
  };
  const std::vector<Font>& Fonts() const { return fonts; }

  float slope = 0;  // how far an upper edge lies to the right of the lower one, as a share of the height
  Color shadow = Color::Clear;
  Color backdrop = Color::Clear;  // over what lies behind a popup
  Color ink = Color::White;       // of text and icons that stand on no surface

 private:
  friend class ThemeReader;
  std::vector<Font> fonts;
  std::map<std::string, Color, std::less<>> colors;
  std::map<std::string, TextStyle, std::less<>> texts;
  std::map<std::string, Foil, std::less<>> foils;
  std::map<std::string, Style, std::less<>> styles;
};

// In template files styles and kinds of text stand by their names in the running program's theme.
void ReadValue(std::string_view text, const Style*& value);
void ReadValue(std::string_view text, const TextStyle*& value);
