/*
 * Finds the control that an arrow key leads to by comparing the places of controls in pixels.
 * `Follow` gathers the usable buttons of a group, lets `NextTowards` choose one and moves the
 * focus there. `NextTowards` first asks a plan above the control; without an answer from it, it
 * measures the gaps to each candidate along the arrow and aside from it, and keeps the nearest.
 */
#include "engine/ui/ArrowKeys.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Object.h"
#include "engine/scene/Scene.h"
#include "engine/ui/BoxCollider.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/KeyMarks.h"
#include "engine/ui/KeyboardFocus.h"
#include "engine/ui/ScrollView.h"

namespace {

// A list with one stop is entered from all its sides, wherever the stop lies in it.
const Object& Entered(const Object& control, const Object& from) {
  const auto* const group = control.GetInParents<ArrowGroup>();
  const bool isList = group && group->Get<ScrollView>() && !from.IsBelow(group->GetObject());
  return isList ? group->GetObject() : control;
}

// The gap between two intervals on one axis, negative where they overlap.
float Gap(float from, float to, float otherFrom, float otherTo) {
  // (0, 10) and (15, 20) give 5; (0, 10) and (8, 20) give -2.
  return std::max(otherFrom - to, from - otherTo);
}

}  // namespace

Rect PlaceOnScreen(const Object& control) {
  const auto* canvas = control.GetInParents<Canvas>();
  const Camera* const camera = canvas ? canvas->WorldCamera() : Camera::Main();
  const Rect own = control.transform.LocalRect();
  const auto onScreen = [&](Vector2 point) {
    return WorldToScreen(control.transform.ToWorld(point), camera);
  };
  const Vector2 a = onScreen(own.Corner()), b = onScreen(own.Corner() + own.Size());
  // A turned or mirrored control may swap its corners on the screen, so the smaller coordinate is
  // taken on each axis.
  const Rect all{std::min(a.x, b.x), std::min(a.y, b.y), std::abs(b.x - a.x), std::abs(b.y - a.y)};
  const Screen& screen = control.GetScene().runtime.System<Screen>();
  const float left = std::max(all.x, 0.0f), right = std::min(all.Right(), static_cast<float>(screen.Width()));
  const float bottom = std::max(all.y, 0.0f), top = std::min(all.Top(), static_cast<float>(screen.Height()));
  // A control wholly outside the screen keeps its unclipped place, so that it still has a
  // direction and a distance for the arrows.
  return left < right && bottom < top ? Rect{left, bottom, right - left, top - bottom} : all;
}

Vector2 DirectionOf(Key key) {
  // Comparisons count as 1 or 0: Left gives 0 - 1 = -1 for x and 0 for y.
  return {static_cast<float>((key == Key::Right) - (key == Key::Left)),
          static_cast<float>((key == Key::Up) - (key == Key::Down))};
}

// Buttons that lean or touch overlap a little, so what begins beyond the middle is ahead. What lies straight ahead
// comes before whatever lies aside, and a broad neighbour before a small button on it.
Object* NextTowards(const Object& from, Key arrow, const std::vector<Object*>& all, Aside limit) {
  const auto* const plan = from.GetInParents<INeighbours>();
  if (Object* const planned = plan ? plan->NextTo(from, arrow, all) : nullptr) return planned;
  const Vector2 direction = DirectionOf(arrow);
  const Rect own = PlaceOnScreen(from);
  const auto* const list = direction.x != 0 ? from.GetInParents<ScrollView>() : nullptr;
  Object* next = nullptr;
  // Pairs compare their first part first, and false comes before true: a control straight ahead
  // beats one that lies aside, however far away it is.
  std::pair nearest{true, std::numeric_limits<float>::max()};
  for (Object* const control : all) {
    if (control == &from) continue;
    const Rect other = PlaceOnScreen(Entered(*control, from));
    const float across = Gap(own.x, own.Right(), other.x, other.Right());
    const float up = Gap(own.y, own.Top(), other.y, other.Top());
    const Vector2 way = other.Centre() - own.Centre();
    const float ahead = direction.x != 0 ? across : up, aside = direction.x != 0 ? up : across;
    const float smaller =
        direction.x != 0 ? std::min(own.width, other.width) : std::min(own.height, other.height);
    const bool isOn = limit == Aside::Any && own.Contains(other.Centre());
    // The other centre must lie in the arrow's direction, and the two may overlap by at most half
    // of the smaller one: with widths of 100 and 40, by 20 pixels. Only `Any` lifts the second
    // condition, for a control whose centre lies on this one.
    if (Dot(way, direction) <= 0 || (ahead < -smaller / 2 && !isOn)) continue;
    // Left and Right stay limited even with `Any`; only Up and Down may then lead any distance
    // aside.
    const bool isLimited = limit == Aside::Some || direction.x != 0;
    if (aside > 0 && (limit == Aside::None || list)) continue;
    if (isLimited && aside > std::max(ahead, smaller)) continue;
    // Overlaps do not count as distance. The hundredth part only decides between near equals: at
    // 20 ahead and 50 between the centres, a neighbour overlapping by 100 sideways gets 20 + (50 -
    // 100) / 100 = 19.5, one overlapping by 30 gets 20.2, so the broad one wins.
    const std::pair far{aside > 0, std::max(ahead, 0.0f) + std::max(aside, 0.0f) +
                                       (way.Length() + std::min(aside, 0.0f)) / 100};
    // Of two equally near controls the earlier in `all` stays.
    if (far >= nearest) continue;
    nearest = far;
    next = control;
  }
  return next;
}

bool ArrowGroup::Follow(const Object& from, Key key) {
  if (DirectionOf(key) == Vector2{}) return false;
  std::vector<Object*> usable;
  for (const Button* button : GetObject().GetAllInChildren<Button>())
    if (button->IsUsable()) usable.push_back(&button->GetObject());
  Object* const next = NextTowards(from, key, usable);
  if (!next) return false;
  GetObject().GetScene().runtime.System<KeyboardFocus>().GoTo(*next);
  // The button is not tested for null: the candidates all have one, and a plan must also answer
  // with an object that has one.
  if (Presses) next->Get<Button>()->Click();
  return true;
}
