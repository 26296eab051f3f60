/*
 * Translates distances in a scroll view into its normalised position, with the content and the
 * target both measured in the viewport's space.
 */
#include "framework/ui/ScrollRectHelper.h"

#include "base/Maths.h"
#include "engine/scene/Transform.h"
#include "engine/ui/ScrollView.h"
#include "framework/ui/RectTransformHelper.h"

namespace Qel::UI {

namespace {

float Along(Vector2 value, ScrollRectHelper::Axis axis) {
  return axis == ScrollRectHelper::Axis::Horizontal ? value.x : value.y;
}

}  // namespace

float ScrollRectHelper::NormalizeScrollDistance(const ScrollView& view, Axis axis, float distance) {
  const Bounds content = RectTransformHelper::TransformBoundsTo(view.Content(), view.GetTransform());
  // The divisor is the room to move: for content 1500 wide in a view of 500, a distance of 250
  // gives 0.25.
  return distance / (Along(Vector2(content.Size()), axis) - Along(view.GetTransform().Size(), axis));
}

float ScrollRectHelper::NormalizeScrollCenter(const ScrollView& view, const Transform& target, Axis axis) {
  const Transform& viewport = view.GetTransform();
  const Bounds box = RectTransformHelper::TransformBoundsTo(&target, viewport);
  // Positive when the target lies left of or below the middle, hence the subtraction: from 0.5, an
  // offset worth 0.25 leads to 0.25. Clamping stops targets near an end at that end.
  const float offset = Along(viewport.LocalRect().Centre(), axis) - Along(Vector2(box.Center()), axis);
  return Clamp01(Along(view.Position(), axis) - NormalizeScrollDistance(view, axis, offset));
}

}  // namespace Qel::UI
