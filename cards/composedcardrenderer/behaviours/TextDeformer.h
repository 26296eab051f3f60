#pragma once

#include <string_view>
#include <vector>

#include "engine/render/Label.h"
#include "engine/scene/Component.h"
#include "engine/templates/Field.h"

namespace ComposedCardRenderer::Behaviours {

// Moves and turns the characters of the label on its object, each time that its text is laid out.
class TextDeformer : public Component {
 public:
  void Wake() override;
  void OnEnable() override { ForceRun(); }
  void OnResized() override { force = true; }
  void Update() override;
  void ForceRun();

 protected:
  struct Place {
    Vector2 middle;     // where the middle of the character's baseline goes
    float degrees = 0;  // by which the character is turned
  };
  virtual bool ParametersHaveChanged() = 0;  // since the last call
  // `at` is the character's place in the label, from 0 on the left to 1 on the right.
  virtual Place PlaceOf(Vector2 middle, float at) const = 0;

 private:
  void Deform();
  Label* label = nullptr;
  bool force = false;
};

// A smooth line through some points, written as "0 0; 0.5 1; 1 0".
struct Curve {
  std::vector<Vector2> keys;  // from left to right
  float At(float x) const;
  bool operator==(const Curve&) const = default;
};
void ReadValue(std::string_view text, Curve& value);

// Sets a text on a curve.
class CurveDeformation : public TextDeformer {
 public:
  Field<Curve> VertexCurve{this, "VertexCurve"};
  Field<float> CurveScale{this, "CurveScale", 1.0f};
  Field<float> AngleCorrection{this, "AngleCorrection", 1.0f};

 protected:
  bool ParametersHaveChanged() override;
  Place PlaceOf(Vector2 middle, float at) const override;

 private:
  struct Parameters {
    Curve curve;
    float scale = 0, correction = 0;
    bool operator==(const Parameters&) const = default;
  } known;
};

}  // namespace ComposedCardRenderer::Behaviours
