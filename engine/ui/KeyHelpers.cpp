/*
 * Leads the focus from one button to another in an arrow's direction, among the usable buttons
 * below the group's object. `Follow` rates each by angle and distance in the space of the object
 * it starts from, then reveals and selects the best.
 */
#include "engine/ui/KeyHelpers.h"

#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"

bool ArrowGroup::Follow(const Object& from, Key key) {
  const Vector2 direction{static_cast<float>((key == Key::Right) - (key == Key::Left)),
                          static_cast<float>((key == Key::Up) - (key == Key::Down))};
  if (direction == Vector2{}) return false;

  // What lies straight in that direction counts for more than what is only near.
  constexpr float LeastStraight = 0.6f;
  const Transform& own = from.transform;
  Button* nearest = nullptr;
  float best = 0;
  for (Button* button : GetObject().GetAllInChildren<Button>()) {
    if (&button->GetObject() == &from || !button->IsUsable()) continue;
    const Transform& other = button->GetTransform();
    const Vector2 way =
        Vector2(own.ToLocal(other.ToWorld(other.LocalRect().Centre()))) - own.LocalRect().Centre();
    // `straight` is the cosine of the angle off the arrow. A button straight ahead at 100 rates 1
    // / 100 = 0.01 and beats one at 50 with a cosine of 0.6, which rates 0.36 / 50 = 0.0072.
    const float straight = Dot(way, direction) / way.Length(), value = straight * straight / way.Length();
    if (straight < LeastStraight || value <= best) continue;
    best = value;
    nearest = button;
  }
  // The arrow counts as used even at the edge, so it has no other effect there.
  if (!nearest) return true;
  if (auto* scroll = nearest->GetInParents<ScrollView>()) scroll->Reveal(nearest->GetTransform());
  nearest->Select();
  if (Presses) nearest->Click();
  return true;
}
