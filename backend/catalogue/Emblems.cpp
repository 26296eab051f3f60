#include "backend/catalogue/Emblems.h"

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
    if (layer.uid != "icon")
      layers.Add(ValueDictionary{{"uid", layer.uid}, {"option", Option(layer, layer.drawings.front())}});
  }
  return {{"layers", std::move(layers)}};
}

}  // namespace Backend::Catalogue
