/*
 * Reads the attributes that describe an element's object and writes them into a template node. The
 * table at the end pairs each attribute name with a reader, and its order matters: the anchor also
 * sets the pivot, which the `pivot` entry may then replace, and the margin is worked out from
 * both. A reader throws `ValueError` with the end of a sentence that begins "must be".
 */
#include "engine/templates/ObjectAttributes.h"

#include <algorithm>

#include "engine/templates/Values.h"
#include "engine/ui/LayoutGroup.h"

namespace {

using Node = Template::Body::Node;

// Words that fix one direction of the anchors.
struct Pin {
  std::string_view word;
  float Vector2::* direction;
  float share;
};
constexpr Pin Pins[] = {
    {"left", &Vector2::x, 0}, {"right", &Vector2::x, 1}, {"bottom", &Vector2::y, 0}, {"top", &Vector2::y, 1}};

void ReadAnchor(Node& node, std::string_view text) {
  Vector2 &min = node.place.anchorMin, &max = node.place.anchorMax;
  // One digit anywhere selects the number form, since the words contain none. `0 0 1 0` gives min
  // (0, 0) and max (1, 0), a strip along the bottom.
  if (text.find_first_of("0123456789") != text.npos) {
    Vector4 shares;
    ReadValue(text, shares);
    min = {shares.x, shares.y};
    max = {shares.z, shares.w};
  } else {
    const auto words = Split(text, ' ');
    // `fill` takes every direction that no other word speaks of.
    const bool fills = std::find(words.begin(), words.end(), "fill") != words.end();
    min = fills ? Vector2{0, 0} : Vector2{0.5f, 0.5f};
    max = fills ? Vector2{1, 1} : Vector2{0.5f, 0.5f};
    for (const std::string_view word : words) {
      if (word == "fill" || word == "centre") continue;
      const auto pin =
          std::find_if(std::begin(Pins), std::end(Pins), [&](const Pin& p) { return p.word == word; });
      if (pin == std::end(Pins))
        throw ValueError("some of left, right, top, bottom, centre, fill; or four numbers");
      // A word pins one direction by making min and max equal there. `left fill` starts from (0,
      // 0) to (1, 1), and `left` then sets both x to 0, so height alone still stretches and the
      // pivot becomes (0, 0.5).
      min.*pin->direction = max.*pin->direction = pin->share;
    }
  }
  node.place.pivot = (min + max) / 2;
}

// Distances of the edges from the anchors, one for all or left, top, right, bottom. They count where the
// anchors lie apart.
void ReadMargin(Node& node, std::string_view text) {
  Template::Body::Place& place = node.place;
  Padding margin;
  ReadValue(text, margin);
  const auto& [left, top, right, bottom] = margin;
  // Where the anchors lie apart, size is relative to their distance, so margins make it negative.
  // Left 10 and right 20 with pivot 0.5 give size -30 and position 10 - 15 = -5. An axis with
  // equal anchors keeps its own size and position.
  if (place.anchorMin.x != place.anchorMax.x) {
    place.size.x = -left - right;
    place.position.x = left + place.size.x * place.pivot.x;
  }
  if (place.anchorMin.y != place.anchorMax.y) {
    place.size.y = -top - bottom;
    place.position.y = bottom + place.size.y * place.pivot.y;
  }
}

void ReadLayer(Node& node, std::string_view text) {
  ReadValue(text, node.layer);
  if (node.layer < 0 || node.layer > 31) throw ValueError("a layer from 0 to 31");
}

// Degrees about z, or about all three axes.
void ReadRotation(Node& node, std::string_view text) {
  Vector3 degrees;
  if (Split(text, ' ').size() == 1)
    ReadValue(text, degrees.z);
  else
    ReadValue(text, degrees);
  node.place.rotation = Quaternion::FromEuler(degrees);
}

void ReadScale(Node& node, std::string_view text) {
  Vector3& scale = node.place.scale;
  // A single number counts for all three axes: `2` gives (2, 2, 2).
  if (Split(text, ' ').size() > 1) return ReadValue(text, scale);
  ReadValue(text, scale.x);
  scale = {scale.x, scale.x, scale.x};
}

}  // namespace

const ObjectAttribute ObjectAttributes[] = {
    {"name", [](Node& node, auto text) { node.name = text; }},
    {"tag", [](Node& node, auto text) { node.tag = text; }},
    {"layer", ReadLayer},
    {"active", [](Node& node, auto text) { ReadValue(text, node.active); }},
    {"anchor", ReadAnchor},
    {"pivot", [](Node& node, auto text) { ReadValue(text, node.place.pivot); }},
    {"size", [](Node& node, auto text) { ReadValue(text, node.place.size); }},
    {"position", [](Node& node, auto text) { ReadValue(text, node.place.position); }},
    {"margin", ReadMargin},
    {"depth", [](Node& node, auto text) { ReadValue(text, node.place.depth); }},
    {"rotation", ReadRotation},
    {"scale", ReadScale},
};
