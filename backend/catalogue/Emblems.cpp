/*
 * Describes emblems as layers, each with one drawing and its colours, and lists, draws by lot and
 * checks them. All of this rests on one table: the options, the first emblem and the random ones
 * come straight from it, while layers from outside are matched against it and built anew instead
 * of being passed on. The picture icon alone stands beside the table.
 */
#include "backend/catalogue/Emblems.h"

#include <algorithm>
#include <set>
#include <string_view>

namespace Backend::Catalogue {

namespace {

// Written as 0xRRGGBB. `DrawPictureIcon` repeats three of them as text, so both places must change
// together.
constexpr int Vermilion = 0xFF5429, Sky = 0x8FD0FF, Paper = 0xFFF2DE, Ink = 0x22040F;

struct Drawing {
  std::string_view name;
  std::vector<int> colors;  // one for each part
};
struct Layer {
  std::string_view uid;
  std::vector<Drawing> drawings;
};

// The order counts: `FirstEmblem` takes the first drawing of a layer, and `EmblemByLot` picks by
// random number, so new or moved drawings can change the computer players' emblems.
const std::vector<Layer>& Layers() {
  static const std::vector<int> light{Sky, Vermilion}, figure{Paper, Ink};
  static const std::vector<Layer> layers{
      {"background",
       {{"stripes", light},
        {"plain", {Sky}},
        {"halves", {Paper, Vermilion}},
        {"hoops", light},
        {"sash", {Ink, Sky}},
        {"chevron", {Vermilion, Ink}},
        {"quarters", {Ink, Vermilion}},
        {"rays", {Vermilion, Paper}},
        {"checks", {Sky, Paper}},
        {"chief", {Sky, Ink}},
        {"pale", {Vermilion, Sky}},
        {"peak", {Sky, Ink}},
        {"tricolour", {Sky, Paper, Vermilion}}}},
      {"icon",
       {{"wolf", figure},   {"bear", figure},  {"fox", figure},    {"lion", figure},  {"owl", figure},
        {"falcon", figure}, {"bull", figure},  {"stag", figure},   {"horse", figure}, {"hornet", figure},
        {"fin", figure},    {"star", figure},  {"crown", figure},  {"bolt", figure},  {"flame", figure},
        {"sun", figure},    {"wave", figure},  {"peaks", figure},  {"pine", figure},  {"anchor", figure},
        {"ship", figure},   {"light", figure}, {"castle", figure}, {"wheel", figure}}},
      {"shape",
       {{"shield", {Paper}},
        {"crest", {Ink}},
        {"crowned", {Paper}},
        {"pennant", {Ink}},
        {"round", {Ink, Paper}},
        {"hexagon", {Paper, Ink}},
        {"plate", {Paper, Vermilion}},
        {"ticket", {Paper}}}},
  };
  return layers;
}

ValueDictionary Option(const Layer& layer, const Drawing& drawing) {
  return {{"uid", std::string(layer.uid) + "_" + std::string(drawing.name)}, {"colors", drawing.colors}};
}

ValueDictionary Worn(const Layer& layer, const Drawing& drawing) {
  return {{"uid", layer.uid}, {"option", Option(layer, drawing)}};
}

// Gives an empty value when the object isn't a dictionary, so that nested input can be read
// without a check at each step. The result may point into `object`, which must outlive it.
const Value& Member(const Value& object, std::string_view key) {
  static const Value none;
  return object.Is<ValueDictionary>() ? object.As<ValueDictionary>().Get(key) : none;
}

// Anything but a colour becomes -1.
std::vector<int> Colors(const Value& given) {
  if (const auto* array = given.If<std::vector<int>>()) return *array;
  // A bad entry keeps its place as -1, which `ReadLayer` rejects. Missing colours give an empty
  // list, which fits no drawing, as each has at least one.
  std::vector<int> colors;
  if (const auto* list = given.If<ValueList>())
    for (const Value& color : *list) colors.push_back(color.If<int>().value_or(-1));
  return colors;
}

std::optional<ValueDictionary> ReadLayer(const Value& given) {
  const Value& option = Member(given, "option");
  // The picture icon isn't in the table and needs no colours. Whatever else came with it is
  // dropped.
  if (Member(given, "uid") == Value("icon") && Member(option, "uid") == Value(PictureIcon))
    return ValueDictionary{{"uid", "icon"}, {"option", ValueDictionary{{"uid", PictureIcon}}}};
  const std::vector<int> colors = Colors(Member(option, "colors"));
  if (std::ranges::any_of(colors, [](int color) { return color < 0 || color > 0xFFFFFF; })) return {};
  for (const Layer& layer : Layers()) {
    if (Member(given, "uid") != Value(layer.uid)) continue;
    for (const Drawing& drawing : layer.drawings) {
      // Colours are free but their number isn't: `background_sash` takes exactly two, and the
      // given ones replace those of the table.
      if (Member(option, "uid") == Option(layer, drawing).At("uid") && colors.size() == drawing.colors.size())
        return Worn(layer, {drawing.name, colors});
    }
  }
  return {};
}

}  // namespace

// Drawn on the same square as the drawings of the atlas.
std::string DrawPictureIcon() {
  // The view box runs from -192 to 208 downwards, so the ball's centre at 0 lies 8 units above the
  // middle. The dark circle shows 10 units beyond the light one as a rim.
  return R"svg(<svg xmlns="http://www.w3.org/2000/svg" width="800" height="800" viewBox="-200 -192 400 400">
  <circle r="104" fill="#22040F"/>
  <circle r="94" fill="#FFF2DE"/>
  <path fill="#EBD5B6" d="M20 -92A94 94 0 0 1 -20 92Z"/>
  <path fill="#FF5429" stroke="#22040F" stroke-width="8" stroke-linejoin="round" d="M0 -38L36 -12L22 31H-22L-36 -12Z"/>
  <path fill="none" stroke="#22040F" stroke-width="8" d="M0 -38V-70M36 -12L67 -22M22 31L41 57M-22 31L-41 57M-36 -12L-67 -22"/>
  <path fill="#22040F" d="M0 -64L-36 -91L0 -100L36 -91ZM61 -20L75 -62L95 -31L98 6ZM38 52H83L59 81L24 95Z
    M-38 52H-83L-59 81L-24 95ZM-61 -20L-75 -62L-95 -31L-98 6Z"/>
</svg>)svg";
}

std::vector<ValueDictionary> EmblemOptions(std::string_view uid) {
  std::vector<ValueDictionary> options;
  if (uid == "icon") options.push_back({{"uid", PictureIcon}});
  for (const Layer& layer : Layers()) {
    if (layer.uid != uid) continue;
    for (const Drawing& drawing : layer.drawings) options.push_back(Option(layer, drawing));
  }
  return options;
}

ValueDictionary FirstEmblem() {
  ValueList layers;
  for (const Layer& layer : Layers()) {
    if (layer.uid != "icon") layers.Add(Worn(layer, layer.drawings.front()));
  }
  return {{"layers", std::move(layers)}};
}

ValueDictionary EmblemByLot(Random& random) {
  ValueList layers;
  for (const Layer& layer : Layers()) layers.Add(Worn(layer, random.Pick(layer.drawings)));
  return {{"layers", std::move(layers)}};
}

std::optional<ValueDictionary> EmblemOfLayers(const Value& given) {
  if (!given.Is<ValueList>()) return {};
  ValueList layers;
  std::set<std::string> seen;
  for (const Value& each : given.As<ValueList>()) {
    // The first `deco` layer is dropped without harm to the rest. A second one goes on to
    // `ReadLayer`, which doesn't know it, so the whole emblem is refused.
    if (Member(each, "uid") == Value("deco") && seen.insert("deco").second) continue;
    const auto layer = ReadLayer(each);
    // One bad or repeated layer refuses the emblem. The picture icon counts as `icon`, so it can't
    // join a drawn one. Layers keep the given order, and missing ones aren't added.
    if (!layer || !seen.insert(layer->At("uid").As<std::string>()).second) return {};
    layers.Add(*layer);
  }
  return ValueDictionary{{"layers", std::move(layers)}};
}

}  // namespace Backend::Catalogue
