#pragma once

class ScrollView;
class Transform;

namespace Qel::UI {

class ScrollRectHelper {
 public:
  enum class Axis { Horizontal, Vertical };

  // Converts a distance in the content into a difference of the normalised position. Only for content that can
  // scroll: without any room to move the distance is divided by zero.
  static float NormalizeScrollDistance(const ScrollView& view, Axis axis, float distance);
  // The normalised position that brings the target's middle to the viewport's.
  static float NormalizeScrollCenter(const ScrollView& view, const Transform& target, Axis axis);
};

}  // namespace Qel::UI
