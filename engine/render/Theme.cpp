/*
 * Reads the theme file into the tables of `Theme` and answers lookups by name. `ThemeReader` does
 * its whole work in its constructor, section by section, so that later sections can refer to
 * earlier ones. Styles are first gathered as plain text, merged with their base, and then turned
 * into one look per state by the functions in `Attributes`. Functions that parse a value throw
 * `ValueError`, which `Try` or `Apply` turns into a log entry, so one bad attribute doesn't stop
 * the rest. Lookups return pointers into the theme's maps, or null.
 */
#include "engine/render/Theme.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <iterator>
#include <numbers>
#include <sstream>

#include "base/Log.h"
#include "engine/render/Texture.h"
#include "engine/resources/XmlFile.h"
#include "engine/runtime/Runtime.h"

namespace {

// Rest has no name here, because the attributes of the style element itself describe it.
constexpr std::array<std::pair<std::string_view, LookState>, LookStateCount - 1> StateNames{{
    {"Highlighted", LookState::Highlighted},
    {"Pressed", LookState::Pressed},
    {"Focus", LookState::Focus},
    {"Disabled", LookState::Disabled},
    {"Busy", LookState::Busy},
    {"On", LookState::On},
}};

std::vector<std::string> Words(std::string_view text) {
  // Splits at white space, however much there is. Empty text gives no words, so callers check the
  // count before they use an index.
  std::istringstream in{std::string(text)};
  return {std::istream_iterator<std::string>(in), {}};
}

float Number(std::string_view text) {
  float value = 0;
  ReadValue(text, value);
  return value;
}

Color Halfway(const Color& from, const Color& to) {
  // When `from` is invisible, its colour shouldn't be mixed in. A target with alpha 0.8 then gives
  // the same colour with alpha 0.4.
  return from.a > 0 ? (from + to) * 0.5f : to.WithAlpha(to.a / 2);
}

// One number for all four values, or one for each.
std::array<float, 4> FourNumbers(std::string_view text) {
  const std::vector<std::string> words = Words(text);
  std::array<float, 4> values{};
  if (words.size() != 1 && words.size() != 4) throw ValueError("one number or four");
  // "4" gives 4, 4, 4, 4. Two or three words are refused above, as it would be unclear which sides
  // they mean. For `grow` the order is left, bottom, right, top.
  for (std::size_t i = 0; i < 4; ++i) values[i] = Number(words[words.size() == 1 ? 0 : i]);
  return values;
}

// A texture one pixel high with the colours between the stops. Two stops at the same position make a sharp edge.
std::shared_ptr<Texture> DrawFoil(const std::string& name,
                                  const std::vector<std::pair<float, Color>>& stops) {
  constexpr int Width = 1024;
  Pixels pixels{Width, 1, std::vector<std::uint32_t>(Width)};
  for (int i = 0; i < Width; ++i) {
    // The middle of the pixel, as a share of the width: pixel 512 lies at 0.5005. Between black at
    // 0 and white at 1 it gets the byte 128.
    const float at = (static_cast<float>(i) + 0.5f) / Width;
    // Finds the first stop beyond this place. The search leaves out the first and last stops, so
    // `next` always has a predecessor and falls back to the last stop. This needs at least two
    // stops, which `ReadFoil` checks, in ascending order.
    auto next =
        std::find_if(stops.begin() + 1, stops.end() - 1, [at](const auto& stop) { return stop.first > at; });
    const auto& [from, first] = *std::prev(next);
    const auto& [to, second] = *next;
    // Stops at the same position would divide by zero; the later colour wins.
    const float share = to > from ? (at - from) / (to - from) : 1;
    auto byte = [share](float a, float b) {
      return static_cast<std::uint32_t>((a + (b - a) * share) * 255 + 0.5f);
    };
    pixels.rgba[i] =
        byte(first.r, second.r) | byte(first.g, second.g) << 8 | byte(first.b, second.b) << 16 | 0xFF000000;
  }
  auto texture = std::make_shared<Texture>("foil " + name, std::move(pixels));
  // Surfaces can be wider than the foil is long, so the bands must go on beyond the texture's
  // edge. It is set before the first upload, which fixes it.
  texture->repeats = true;
  return texture;
}

}  // namespace

// Reads the theme file. A mistake is logged with its line, and reading goes on.
class ThemeReader {
 public:
  ThemeReader(Theme& theme, const XmlFile& file) : theme(theme), file(file) { ReadAll(file.Root()); }

 private:
  // An attribute of a style, and the element it comes from, for error messages.
  struct Setting {
    std::string value;
    pugi::xml_node element;
  };
  using Settings = std::map<std::string, Setting, std::less<>>;
  // What a style says, still as text and including what it took from its base. Kept for the styles
  // that build on it.
  struct Source {
    Settings rest;
    std::array<Settings, LookStateCount> states;
  };

  // The order matters: the values below name colours, texts name fonts, and styles name texts and
  // foils. A name that is read too late counts as unknown.
  void ReadAll(pugi::xml_node root) {
    for (const pugi::xml_attribute attribute : root.child("Colours").attributes()) {
      // The right side is evaluated first, so a colour that doesn't parse leaves no entry behind.
      // A colour may also name one that stands before it.
      Try(root.child("Colours"), attribute,
          [&] { theme.colors[attribute.name()] = GetColor(attribute.value()); });
    }
    // Attributes that are missing keep their default.
    const auto read = [&](const char* name, const auto& set) {
      const pugi::xml_attribute attribute = root.attribute(name);
      if (attribute) Try(root, attribute, [&] { set(attribute.value()); });
    };
    read("slope", [&](const char* degrees) {
      // The angle is measured from the vertical, and the slope is the shift to the side per unit
      // of height. 45 degrees give 1; 10 degrees give 0.176, so a surface 100 high leans by 17.6.
      theme.slope = std::tan(Number(degrees) * std::numbers::pi_v<float> / 180);
    });
    read("shadow", [&](const char* color) { theme.shadow = GetColor(color); });
    read("backdrop", [&](const char* color) { theme.backdrop = GetColor(color); });
    read("ink", [&](const char* color) { theme.ink = GetColor(color); });
    for (const pugi::xml_node node : root.child("Fonts")) {
      theme.fonts.push_back({node.attribute("name").value(), Words(node.attribute("files").value())});
    }
    for (const pugi::xml_node node : root.child("Texts")) ReadText(node);
    for (const pugi::xml_node node : root.child("Foils")) ReadFoil(node);
    for (const pugi::xml_node node : root.child("Styles")) ReadStyle(node);
  }

  void ReadText(pugi::xml_node node) {
    TextStyle style;
    style.name = node.attribute("name").value();
    for (const pugi::xml_attribute attribute : node.attributes()) {
      const std::string_view name = attribute.name(), value = attribute.value();
      // Each attribute is tried by itself. A bad one keeps the default of `TextStyle`, and the
      // text is still added below.
      Try(node, attribute, [&] {
        if (name == "font") {
          const bool known = std::any_of(theme.fonts.begin(), theme.fonts.end(),
                                         [&](const Theme::Font& font) { return font.name == value; });
          if (!known) throw ValueError("a font of the theme");
          style.font = value;
        } else if (name == "size") {
          ReadValue(value, style.size);
        } else if (name == "line") {
          ReadValue(value, style.line);
        } else if (name == "capitals") {
          ReadValue(value, style.capitals);
        } else if (name != "name") {
          // The messages continue the words "expected " that `Try` and `Apply` put before them.
          throw ValueError("nothing: a text has no such attribute");
        }
      });
    }
    theme.texts[style.name] = style;
  }

  void ReadFoil(pugi::xml_node node) {
    Try(node, node.attribute("stops"), [&] {
      const std::vector<std::string> words = Words(node.attribute("stops").value());
      // Two stops are the least that `DrawFoil` can work with, and an odd count means that a place
      // or a colour is missing.
      if (words.size() < 4 || words.size() % 2 != 0) throw ValueError("places, each with its colour");
      std::vector<std::pair<float, Color>> stops;
      for (std::size_t i = 0; i < words.size(); i += 2)
        stops.emplace_back(Number(words[i]), GetColor(words[i + 1]));
      const std::string name = node.attribute("name").value();
      // If a number is wrong, the exception comes before the entry is made, so `FindFoil` won't
      // return a half-read foil.
      theme.foils[name] = {DrawFoil(name, stops), Number(node.attribute("length").value())};
    });
  }

  // The attributes of a style are merged with those of its base, state by state, before any is applied. Otherwise a new
  // fill at rest would replace the base's fill for disabled controls.
  void ReadStyle(pugi::xml_node node) {
    const std::string name = node.attribute("name").value();
    Source source;
    if (const pugi::xml_attribute base = node.attribute("base")) {
      auto found = sources.find(base.value());
      // The style is then left out altogether, and so are those based on it, since it never gets
      // into `sources`.
      if (found == sources.end()) return Report(node, "base: there is no style above of that name");
      // A copy, because the attributes merged below must not change the base.
      source = found->second;
    }
    // Merged after the base, so that the style's own values replace those of the same name. If the
    // base has a red fill and a grey one for disabled, and this style sets blue, rest becomes blue
    // and disabled stays grey.
    Merge(node, source.rest);
    for (const pugi::xml_node child : node) {
      auto state = std::find_if(StateNames.begin(), StateNames.end(),
                                [&](const auto& entry) { return entry.first == child.name(); });
      if (state == StateNames.end()) {
        Report(child, std::string(child.name()) + " is no state");
        continue;
      }
      Merge(child, source.states[static_cast<std::size_t>(state->second)]);
    }

    Style style;
    style.name = name;
    Look rest;
    Apply(source.rest, style, rest);
    for (std::size_t i = 0; i < style.looks.size(); ++i) {
      // Every state starts as a copy of the look at rest and changes just what its own element or
      // the base's sets. Attributes that write to `style`, such as the padding, hold for the whole
      // style even when they stand in a state.
      style.looks[i] = rest;
      Apply(source.states[i], style, style.looks[i]);
    }
    // A style that says nothing about highlighting, not even through its base, gets a fill between
    // rest and pressed. This has to wait until the loop has finished the pressed look.
    if (const auto highlighted = static_cast<std::size_t>(LookState::Highlighted);
        source.states[highlighted].empty())
      style.looks[highlighted].fill = Halfway(rest.fill, style.In(LookState::Pressed).fill);
    // Moved away last, since the lines above still read it.
    sources[name] = std::move(source);
    theme.styles[name] = std::move(style);
  }

  static void Merge(pugi::xml_node node, Settings& settings) {
    for (const pugi::xml_attribute attribute : node.attributes()) {
      const std::string_view name = attribute.name();
      if (name != "name" && name != "base") settings[std::string(name)] = {attribute.value(), node};
    }
  }

  void Apply(const Settings& settings, Style& style, Look& look) {
    // The map goes through the names in alphabetical order, not in that of the file, so no
    // attribute may depend on another having been applied before it.
    for (const auto& [name, setting] : settings) {
      try {
        auto entry = Attributes().find(name);
        if (entry == Attributes().end()) throw ValueError("nothing: a style has no such attribute");
        entry->second(*this, setting.value, style, look);
      } catch (const ValueError& error) {
        // The element is the one where the value was written. A mistake in a base is therefore
        // reported at the base's line, once more for each style that inherits it.
        Report(setting.element, name + "=\"" + setting.value + "\": expected " + error.what());
      }
    }
  }

  using Attribute = std::function<void(ThemeReader&, const std::string& value, Style&, Look&)>;
  static const std::map<std::string, Attribute, std::less<>>& Attributes() {
    // Built on the first call and shared by later ones. To add an attribute, add its name and a
    // function that throws `ValueError` for bad text. Those that write to `Look` can differ
    // between states.
    static const std::map<std::string, Attribute, std::less<>> attributes{
        {"text",
         [](ThemeReader& reader, auto& value, Style& style, Look&) { style.text = reader.GetText(value); }},
        {"padding", [](ThemeReader&, auto& value, Style& style, Look&) { style.padding = Number(value); }},
        {"enters", [](ThemeReader&, auto& value, Style& style, Look&) { ReadValue(value, style.entrance); }},
        {"takes-return",
         [](ThemeReader&, auto& value, Style& style, Look&) { ReadValue(value, style.takesReturn); }},
        {"takes-focus",
         [](ThemeReader&, auto& value, Style& style, Look&) { ReadValue(value, style.takesFocus); }},
        {"icon-size", [](ThemeReader&, auto& value, Style& style, Look&) { style.iconSize = Number(value); }},
        {"lean",
         [](ThemeReader&, auto& value, Style&, Look& look) {
           // Checked before anything is written, so a mistake leaves the look as it was.
           if (value != "both" && value != "left" && value != "right" && value != "none") {
             throw ValueError("both, left, right or none");
           }
           look.leftLeans = value == "both" || value == "left";
           look.rightLeans = value == "both" || value == "right";
         }},
        {"radius", [](ThemeReader&, auto& value, Style&, Look& look) { look.radius = FourNumbers(value); }},
        {"grow", [](ThemeReader&, auto& value, Style&, Look& look) { look.grow = FourNumbers(value); }},
        {"fill",
         [](ThemeReader& reader, auto& value, Style&, Look& look) {
           // A foil's name goes before a colour's. For a plain colour the search gives null, which
           // also removes a foil that a state copied from rest. With a foil the fill is clear,
           // because `Surface` paints the fill over the foil.
           look.foil = reader.theme.FindFoil(value);
           look.fill = look.foil ? Color::Clear : reader.GetColor(value);
         }},
        {"done",
         [](ThemeReader& reader, auto& value, Style&, Look& look) { look.done = reader.GetColor(value); }},
        {"stripes",
         [](ThemeReader& reader, auto& value, Style&, Look& look) {
           const std::vector<std::string> words = Words(value);
           // Three words stand still, as in "white 10 30"; a fourth must be "run". This is set in
           // both cases, so a state can stop the stripes that run at rest.
           look.stripesRun = words.size() == 4 && words[3] == "run";
           if (words.size() != 3 && !look.stripesRun)
             throw ValueError("a colour, width, distance, and maybe: run");
           look.stripes = reader.GetColor(words[0]);
           look.stripeWidth = Number(words[1]);
           look.stripeDistance = Number(words[2]);
         }},
        {"steps",
         [](ThemeReader&, auto& value, Style&, Look& look) {
           const std::vector<std::string> words = Words(value);
           if (words.size() != 2) throw ValueError("the width of a bar and the distance to the next");
           look.barWidth = Number(words[0]);
           // A distance above zero makes `Surface` draw separate bars instead of one shape,
           // without shadow, borders, foil or stripes.
           look.barDistance = Number(words[1]);
         }},
        {"shadow",
         [](ThemeReader&, auto& value, Style&, Look& look) {
           // Reset first, so that "none" in a state removes the shadow copied from rest.
           look.shadow = {};
           if (value != "none") ReadValue(value, look.shadow);
         }},
        {"outline", [](ThemeReader& reader, auto& value, Style&,
                       Look& look) { reader.GetLine(value, look.outline, look.outlineWidth); }},
        {"gap", [](ThemeReader& reader, auto& value, Style&,
                   Look& look) { reader.GetLine(value, look.gap, look.gapWidth); }},
        {"ink",
         [](ThemeReader& reader, auto& value, Style&, Look& look) { look.ink = reader.GetColor(value); }},
        {"accent",
         [](ThemeReader& reader, auto& value, Style&, Look& look) { look.accent = reader.GetColor(value); }},
        {"shift", [](ThemeReader&, auto& value, Style&, Look& look) { ReadValue(value, look.shift); }},
    };
    return attributes;
  }

  Color GetColor(std::string_view text) const {
    // Comes before the lookup, so a colour of the theme with this name couldn't be reached.
    if (text == "none") return Color::Clear;
    if (const std::optional<Color> color =
            text.starts_with('#') ? Color::Parse(text) : theme.FindColor(text)) {
      return *color;
    }
    throw ValueError("a colour");
  }

  const TextStyle* GetText(const std::string& name) const {
    const TextStyle* text = theme.FindText(name);
    if (!text) throw ValueError("a kind of text");
    return text;
  }

  void GetLine(const std::string& text, Color& color, float& width) const {
    const std::vector<std::string> words = Words(text);
    if (words.size() != 2) throw ValueError("a colour and a width");
    // For example "white 2". A width alone is refused, as there is no colour to fall back on.
    color = GetColor(words[0]);
    width = Number(words[1]);
  }

  void Try(pugi::xml_node node, pugi::xml_attribute attribute, const std::function<void()>& read) {
    // A missing attribute is no mistake; what it would have set keeps its value.
    if (!attribute) return;
    try {
      read();
    } catch (const ValueError& error) {
      Report(node,
             std::string(attribute.name()) + "=\"" + attribute.value() + "\": expected " + error.what());
    }
  }

  void Report(pugi::xml_node element, const std::string& what) const {
    // The error is made for its text with the place in the file, and is logged rather than thrown.
    Log::Error(file.Error(element, what).what());
  }

  Theme& theme;
  const XmlFile& file;
  std::map<std::string, Source, std::less<>> sources;
};

namespace {

template <class T>
const T* Find(const std::map<std::string, T, std::less<>>& things, std::string_view name) {
  // Unlike the index operator, this adds no entry for an unknown name. The pointer stays valid
  // while the entry exists, even when others are added.
  auto found = things.find(name);
  return found == things.end() ? nullptr : &found->second;
}

}  // namespace

Theme::Theme(Runtime& runtime) : Theme(runtime.options.resources / "theme.xml") {}

Theme::Theme(const std::filesystem::path& file) {
  try {
    // The opened file is a temporary that lives until the end of this statement, which is enough
    // because the reader finishes in its constructor.
    ThemeReader(*this, XmlFile::Open(file));
  } catch (const std::exception& error) {
    // A file that can't be opened leaves the theme with its defaults; the program goes on.
    Log::Error(error.what());
  }
}

Theme::~Theme() = default;

std::optional<Color> Theme::FindColor(std::string_view name) const {
  // Says nothing about an unknown name, so the reader can report it with its line. `GetColor` is
  // for callers that need a colour in any case: it logs and gives white.
  const Color* color = Find(colors, name);
  return color ? std::optional(*color) : std::nullopt;
}

Color Theme::GetColor(std::string_view name) const {
  if (const Color* color = Find(colors, name)) return *color;
  Log::Error("The theme has no colour \"" + std::string(name) + "\".");
  return Color::White;
}

const TextStyle* Theme::FindText(std::string_view name) const { return Find(texts, name); }
const Style* Theme::FindStyle(std::string_view name) const { return Find(styles, name); }
const Foil* Theme::FindFoil(std::string_view name) const { return Find(foils, name); }

void ReadValue(std::string_view text, const Style*& value) {
  // Asks the theme of the running program, so it can't serve while that theme is still being read;
  // `ThemeReader` looks in its own. An unknown name leaves `value` null when it throws.
  value = Runtime::Current().System<Theme>().FindStyle(text);
  if (!value) throw ValueError("a style of the theme");
}

void ReadValue(std::string_view text, const TextStyle*& value) {
  value = Runtime::Current().System<Theme>().FindText(text);
  if (!value) throw ValueError("a kind of text of the theme");
}
