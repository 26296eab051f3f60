/*
 * Keeps a share of the whole and stretches the fill to it. Presses, drags and arrow keys all go
 * through `Set`, which compares the value after clamping, so pushing on at an end raises nothing.
 */
#include "engine/ui/Slider.h"

#include <cmath>

#include "base/Maths.h"
#include "engine/scene/Object.h"
#include "engine/ui/Canvas.h"

void Slider::Set(float wanted) {
  const float before = value;
  SetSilently(wanted);
  if (value != before) Changed.Raise(value);
}

void Slider::SetSilently(float wanted) {
  // NaN leaves the old value in place.
  if (!std::isnan(wanted)) value = Clamp01(wanted);
  PlaceFill();
}

void Slider::SetFill(Ref<Object> element) {
  fill = std::move(element);
  PlaceFill();
}

// By its anchors, so it also stays right when the slider gets another size.
void Slider::PlaceFill() {
  if (fill) fill->transform.SetAnchors({0, 0}, {value, 1});
}

void Slider::Follow(const PointerEvent& event) {
  if (!IsUsable()) return;
  const auto point = Ray::Through(event.position, event.pressCamera.Get()).Meet(GetTransform());
  const Rect rect = GetTransform().LocalRect();
  // A point 50 units from the left edge of a slider 200 wide gives 0.25.
  if (point && rect.width > 0) Set((point->x - rect.x) / rect.width);
}

void Slider::OnPointerDown(const PointerEvent& event) {
  Selectable::OnPointerDown(event);
  Follow(event);
}

void Slider::OnKey(const KeyEvent& event) {
  if (!IsUsable() || (event.key != Key::Left && event.key != Key::Right)) return;
  Set(value + (event.key == Key::Left ? -0.1f : 0.1f));
}
