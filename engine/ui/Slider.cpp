#include "engine/ui/Slider.h"

#include <algorithm>
#include <cmath>

#include "engine/render/Camera.h"
#include "engine/scene/Object.h"
#include "engine/ui/Canvas.h"

float Slider::Allowed(float wanted) const {
  if (std::isnan(wanted)) return value;
  if (wholeNumbers) wanted = std::nearbyint(wanted);
  return std::min(std::max(wanted, minimum), std::max(minimum, maximum));
}

void Slider::Set(float wanted) {
  const float before = value;
  SetSilently(wanted);
  if (value != before) Changed.Raise(value);
}

void Slider::SetSilently(float wanted) {
  value = Allowed(wanted);
  PlaceParts();
}

float Slider::Share() const { return maximum > minimum ? (value - minimum) / (maximum - minimum) : 0; }
void Slider::SetShare(float share) { Set(minimum + (maximum - minimum) * share); }

void Slider::SetMinimum(float limit) {
  minimum = limit;
  Set(value);
}

void Slider::SetMaximum(float limit) {
  maximum = limit;
  Set(value);
}

void Slider::SetWholeNumbers(bool only) {
  wholeNumbers = only;
  Set(value);
}

void Slider::SetFill(Ref<Object> element) {
  fill = std::move(element);
  PlaceParts();
}

void Slider::SetKnob(Ref<Object> element) {
  knob = std::move(element);
  PlaceParts();
}

// By their anchors, so they also stay right when the slider gets another size.
void Slider::PlaceParts() {
  const float share = Share();
  if (fill) fill->transform.SetAnchors({0, 0}, {share, 1});
  if (knob) knob->transform.SetAnchors({share, 0.5f}, {share, 0.5f});
}

void Slider::Follow(const PointerEvent& event) {
  if (!IsUsable()) return;
  const auto point = Ray::Through(event.position, event.pressCamera.Get()).Meet(GetTransform());
  const Rect rect = GetTransform().LocalRect();
  if (point && rect.width > 0) SetShare((point->x - rect.x) / rect.width);
}

void Slider::OnPointerDown(const PointerEvent& event) {
  Selectable::OnPointerDown(event);
  Follow(event);
}

void Slider::OnKey(const KeyEvent& event) {
  if (!IsUsable() || (event.key != Key::Left && event.key != Key::Right)) return;
  const float step = wholeNumbers ? 1 : (maximum - minimum) / 10;
  Set(value + (event.key == Key::Left ? -step : step));
}
