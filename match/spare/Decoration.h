#pragma once

#include "engine/animation/Tweens.h"
#include "engine/mediation/View.h"
#include "engine/render/Material.h"
#include "engine/runtime/Runtime.h"
#include "engine/templates/Field.h"
#include "engine/ui/Graphic.h"

namespace PreScreen::Views {

// Lets a texture drift over its object. That needs a material of its own, and a texture that repeats.
class UVAnimator : public Qel::Mediation::View {
 public:
  Field<std::string> Property{this, "Property"};  // of the material
  Field<Vector2> StartOffset{this, "StartOffset", {0, 0}};
  Field<Vector2> Speed{this, "Speed", {0, 0}};  // in textures a second

  void Update() override {
    StartOffset = *StartOffset + *Speed * Runtime::Current().clock.Delta();
    Get<Graphic>()->GetMaterial()->SetTextureOffset(*Property, *StartOffset);
  }
};

}  // namespace PreScreen::Views

namespace Match::Views::Classic::Cards {

// Gives a faded graphic its full colours back.
class ColorSaturation : public Qel::Mediation::View {
 public:
  Field<Graphic> Renderer{this, "Renderer"};  // with a material of its own

  void Render() {
    constexpr float TweenDuration = 0.2f;
    const auto& material = Renderer->GetMaterial();
    Tweens::Stop(material);
    for (const char* property : {"_Saturation", "_Intensity"})
      Tweens::Property(material, property, 1.0f, TweenDuration);
  }
};

}  // namespace Match::Views::Classic::Cards
