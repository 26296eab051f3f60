/*
 * Bends the characters of a label. Update compares the parameters with those of the last call and,
 * on a change or when forced, only has the label rebuilt. The label's TextChanged signal then
 * leads to Deform, which asks PlaceOf for the new place of each visible character and turns its
 * corners. CurveDeformation takes that place from a Curve, whose keys ReadValue parses from text.
 */
#include "cards/composedcardrenderer/behaviours/TextDeformer.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "base/Maths.h"

namespace ComposedCardRenderer::Behaviours {

void TextDeformer::Wake() {
  label = Get<Label>();
  // The signal reports the changes of other labels too, hence the comparison.
  Label::TextChanged.AddListener(lifetime, [this](Label& changed) {
    if (&changed == label) Deform();
  });
}

void TextDeformer::ForceRun() {
  force = true;
  Update();
}

void TextDeformer::Update() {
  // Called even when a run is forced, because the call also stores the new parameters. Otherwise
  // the next frame would see them as changed and rebuild again.
  const bool isOther = ParametersHaveChanged();
  if (std::exchange(force, false) || isOther) label->Rebuild();
}

void TextDeformer::Deform() {
  const Rect rect = GetTransform().LocalRect();
  for (Label::Cluster& character : label->Clusters()) {
    if (!character.visible) continue;
    const Vector2 middle{(character.corners[0].x + character.corners[2].x) / 2, character.baseline};
    // In a label that is 200 wide and starts at -100, a character with its middle at 50 gets 150 /
    // 200 = 0.75.
    const Place place = PlaceOf(middle, rect.width > 0 ? (middle.x - rect.x) / rect.width : 0);
    const float sine = std::sin(place.degrees * ToRadians), cosine = std::cos(place.degrees * ToRadians);
    for (Vector2& corner : character.corners) {
      const Vector2 from = corner - middle;
      corner = place.middle + Vector2{from.x * cosine - from.y * sine, from.x * sine + from.y * cosine};
    }
  }
  label->ShowClusters();
}

// Between two keys the line follows the direction from the key before to the key after each of them.
float Curve::At(float x) const {
  if (keys.empty()) return 0;
  const auto next = std::find_if(keys.begin(), keys.end(), [x](Vector2 key) { return key.x > x; });
  if (next == keys.begin()) return keys.front().y;
  if (next == keys.end()) return keys.back().y;
  const auto key = next - 1;
  const auto slope = [this](auto at) {
    const Vector2 way = *(at + 1 == keys.end() ? at : at + 1) - *(at == keys.begin() ? at : at - 1);
    return way.y / way.x;
  };
  // For the keys "0 0; 0.5 1; 1 0" and x = 0.25, t and s are 0.5 and the slopes 2 and 0, so the
  // result is 0.5 + 0.5 * 0.25 = 0.625.
  const float length = next->x - key->x, t = (x - key->x) / length, s = 1 - t;
  return key->y * (1 + 2 * t) * s * s + next->y * t * t * (3 - 2 * t) +
         length * (slope(key) * t * s * s - slope(next) * t * t * s);
}

void ReadValue(std::string_view text, Curve& value) {
  value.keys.clear();
  for (const std::string_view key : Split(text, ';')) {
    ReadValue(key, value.keys.emplace_back());
    const std::size_t count = value.keys.size();
    // Equal x values are refused as well, since At divides by the distance between two keys.
    if (count > 1 && value.keys[count - 1].x <= value.keys[count - 2].x)
      throw ValueError("points from left to right");
  }
}

bool CurveDeformation::ParametersHaveChanged() {
  Parameters now{VertexCurve, CurveScale, AngleCorrection};
  return now != std::exchange(known, now);
}

TextDeformer::Place CurveDeformation::PlaceOf(Vector2 middle, float at) const {
  constexpr float Step = 0.01f;
  // At the left edge both samples coincide, and atan2(0, 0) leaves the character upright.
  const float height = VertexCurve->At(at), before = std::max(at - Step, 0.0f);
  const float angle = std::atan2(height - VertexCurve->At(before), at - before) / ToRadians;
  return {{middle.x, middle.y + height * CurveScale}, angle * AngleCorrection};
}

}  // namespace ComposedCardRenderer::Behaviours
