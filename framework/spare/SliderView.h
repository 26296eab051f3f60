/*
 * Wraps a slider and passes its changes on as a signal without a value; listeners read the new one
 * with CurrentValue.
 */
#pragma once

#include "base/signals/Signal.h"
#include "engine/mediation/Mapped.h"
#include "engine/templates/Field.h"
#include "engine/ui/Slider.h"

namespace Qel::UI::ValueSlider {

struct SliderMapping : Mediation::ViewMapping {
  Field<::Slider> Slider{this, "Slider"};
};

class SliderView : public Qel::Mediation::Mapped<SliderMapping> {
 public:
  Signal<> PositionUpdateSignal;

  float CurrentValue() const { return ui->Slider->Value(); }
  void UpdatePosition(float value) { ui->Slider->Set(value); }

  void PostConstruct() override {
    // Bound to the view's lifetime, because the callback uses the view.
    ui->Slider->Changed.AddListener(lifetime, [this] { PositionUpdateSignal.Dispatch(); });
  }
};

}  // namespace Qel::UI::ValueSlider
