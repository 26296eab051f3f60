#include "backend/catalogue/Emblems.h"

#include <algorithm>
#include <set>
#include <string_view>
#include <vector>

namespace Backend::Catalogue {

namespace {

constexpr int Vermilion = 0xFF5429, Sky = 0x8FD0FF, Paper = 0xFFF2DE, Ink = 0x22040F;

struct Drawing {
  std::string_view name;
  std::vector<int> colors;  // one for each part
};
struct Layer {
  std::string_view uid;
  std::vector<Drawing> drawings;
};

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
        {"chief", {Paper, Ink}},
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

const Value& Member(const Value& object, std::string_view key) {
  static const Value none;
  return object.Is<ValueDictionary>() ? object.As<ValueDictionary>().Get(key) : none;
}

// What is no colour comes out as -1.
std::vector<int> Colors(const Value& given) {
  if (const auto* array = given.If<std::vector<int>>()) return *array;
  std::vector<int> colors;
  if (const auto* list = given.If<ValueList>())
    for (const Value& color : *list) colors.push_back(color.If<int>().value_or(-1));
  return colors;
}

std::optional<ValueDictionary> ReadLayer(const Value& given) {
  const Value& option = Member(given, "option");
  const std::vector<int> colors = Colors(Member(option, "colors"));
  if (std::ranges::any_of(colors, [](int color) { return color < 0 || color > 0xFFFFFF; })) return {};
  for (const Layer& layer : Layers()) {
    if (Member(given, "uid") != Value(layer.uid)) continue;
    for (const Drawing& drawing : layer.drawings) {
      if (Member(option, "uid") == Option(layer, drawing).At("uid") && colors.size() == drawing.colors.size())
        return Worn(layer, {drawing.name, colors});
    }
  }
  return {};
}

}  // namespace

ValueList EditableEmblemLayers() {
  ValueList layers;
  for (const Layer& layer : Layers()) {
    ValueList items;
    for (const Drawing& drawing : layer.drawings)
      items.Add(
          ValueDictionary{{"option", Option(layer, drawing)}, {"locked", false}, {"locked_reason", ""}});
    layers.Add(ValueDictionary{{"uid", layer.uid}, {"items", std::move(items)}});
  }
  return layers;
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
  for (const Layer& layer : Layers())
    layers.Add(Worn(layer, layer.drawings[random.Below(static_cast<int>(layer.drawings.size()))]));
  return {{"layers", std::move(layers)}};
}

std::optional<ValueDictionary> EmblemOfLayers(const Value& given) {
  if (!given.Is<ValueList>()) return {};
  ValueList layers;
  std::set<std::string> seen;
  for (const Value& each : given.As<ValueList>()) {
    const auto layer = ReadLayer(each);
    if (!layer || !seen.insert(layer->At("uid").As<std::string>()).second) return {};
    layers.Add(*layer);
  }
  return ValueDictionary{{"layers", std::move(layers)}};
}

}  // namespace Backend::Catalogue
