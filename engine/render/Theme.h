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

// How a text is set: font, size and line distance.
struct TextStyle {
  std::string name;
  std::string font;  // name of a font of the theme
  float size = 62;
  float line = 0;  // line distance as a share of the size; 0 = the font's own
  bool capitals = false;
};

// Metallic bands of light, parallel to the slope.
struct Foil {
  std::shared_ptr<Texture> texture;
  float length = 0;  // width of one repetition, in units
};

// States of a control. In states that a style doesn't mention it looks as at rest, except that `Highlighted`, under the
// pointer, gets a fill halfway to the pressed one.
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

// What a style looks like in one state. Colours that aren't set are transparent.
struct Look {
  std::array<float, 4> radius{};  // of the corners: lower left, upper left, upper right, lower right
  bool leftLeans = false;         // whether that side is slanted by the theme's slope
  bool rightLeans = false;
  std::array<float, 4> grow{};  // how far it extends beyond the element's rectangle: left, down, right, up

  Color fill = Color::Clear;
  const Foil* foil = nullptr;    // instead of the plain fill
  Color done = Color::Clear;     // fills the part set by `Surface::SetDone`
  Color stripes = Color::Clear;  // sloped stripes over the fill
  float stripeWidth = 0;
  float stripeDistance = 0;
  bool stripesRun = false;  // whether the stripes move to the right
  float barWidth = 0;       // draws a row of bars instead of one surface
  float barDistance = 0;

  Vector2 shadow;  // offset of the hard shadow; (0, 0) = none
  Color outline = Color::Clear;
  float outlineWidth = 0;
  Color gap = Color::Clear;  // between fill and outline
  float gapWidth = 0;

  Color ink = Color::White;     // colour of text and icons on the element
  std::optional<Color> accent;  // colour of the icons, if it differs
  Vector2 shift;                // moves the element with everything on it
};

// A named way to draw an element: `style="primary"` in a template.
struct Style {
  std::string name;
  const TextStyle* text = nullptr;  // for labels on the element without a style of their own
  float padding = 0;                // free space left and right of the label
  float iconSize = 0;
  bool takesReturn = false;  // the only such button of a layer reacts to Return while nothing has the focus
  bool takesFocus = true;    // otherwise the focus only gets there if the player leads it there
  Entrance entrance = Entrance::None;
  std::array<Look, LookStateCount> looks;

  const Look& In(LookState state) const { return looks[static_cast<std::size_t>(state)]; }
};

// Colours, fonts, text styles and styles, all from `resources/theme.xml`. Mistakes in the file are logged with their
// line, and the attribute keeps its default.
class Theme {
 public:
  explicit Theme(Runtime& runtime);
  explicit Theme(const std::filesystem::path& file);
  ~Theme();

  std::optional<Color> FindColor(std::string_view name) const;
  const TextStyle* FindText(std::string_view name) const;
  const Style* FindStyle(std::string_view name) const;
  const Foil* FindFoil(std::string_view name) const;
  Color GetColor(std::string_view name) const;  // a missing colour is logged and reads as white

  struct Font {
    std::string name;
    std::vector<std::string> files;  // a character is drawn with the first file that contains it
  };
  const std::vector<Font>& Fonts() const { return fonts; }

  float slope = 0;  // horizontal offset of slanted sides, as a share of the height
  Color shadow = Color::Clear;
  Color backdrop = Color::Clear;  // drawn over everything behind a popup
  Color ink = Color::White;       // colour of text and icons that don't lie on a surface

 private:
  friend class ThemeReader;
  std::vector<Font> fonts;
  std::map<std::string, Color, std::less<>> colors;
  std::map<std::string, TextStyle, std::less<>> texts;
  std::map<std::string, Foil, std::less<>> foils;
  std::map<std::string, Style, std::less<>> styles;
};

// Templates refer to styles and text styles by their names in the theme.
void ReadValue(std::string_view text, const Style*& value);
void ReadValue(std::string_view text, const TextStyle*& value);
