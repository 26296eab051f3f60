#pragma once

#include "engine/mediation/Mapped.h"
#include "engine/templates/Field.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"

namespace Core::Views::Backdrops {

struct SimpleBackdropMapping : Qel::Mediation::ViewMapping {
  Field<Graphic> Image{this, "Image"};
  Field<Object> HitArea{this, "HitArea"};
  Field<::Button> Button{this, "Button", Optional};
  Field<float> FadeTime{this, "FadeTime", 0.3f};
  Field<float> InAlpha{this, "InAlpha", 0.7f};
};

// Dims what lies behind a window, and keeps the player from it. A click can close it.
class SimpleBackdropView : public Qel::Mediation::Mapped<SimpleBackdropMapping> {
 public:
  void In();
  void Out();
  void ActivateButton(bool active);
  void FadeTo(float alpha);

  void PostConstruct() override;

 private:
  void Block(bool value);
};

}  // namespace Core::Views::Backdrops
