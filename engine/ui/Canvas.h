#pragma once

#include <optional>

#include "base/Vector.h"
#include "engine/scene/Component.h"

class Camera;

// The ground of a tree of graphics. The outermost canvas shows at least its design size, expanded to the shape of
// the screen; one unit of it is 0.1 units of the world. A canvas inside another one can give its part of the tree
// a place of its own in the drawing order.
class Canvas : public Component {
 public:
  static constexpr Vector2 UsualDesignSize{1920, 1440};

  // Canvases are drawn from the lowest order to the highest, and hit the other way round; equal ones as they
  // follow in the hierarchy. An inner canvas that never got an order is drawn where its object stands.
  int SortingOrder() const;
  void SetSortingOrder(int value);
  bool HasOrder() const { return order.has_value(); }

  Vector2 DesignSize() const { return designSize; }
  void SetDesignSize(Vector2 value);

  // That sees this canvas; an inner canvas has the outermost one's. Without one the canvas stands as if the usual
  // camera saw it.
  Camera* WorldCamera() const;
  void SetWorldCamera(Ref<Camera> value);

  Canvas& Outermost();
  const Canvas& Outermost() const;

  void Wake() override;
  void OnEnable() override;

 private:
  friend class Canvases;
  void Fit();  // to screen and camera

  std::optional<int> order;
  Vector2 designSize = UsualDesignSize;
  Ref<Camera> camera;
};

// A screen point, in pixels from the lower left corner, as the point of the rectangle's plane that the camera sees
// there, in the rectangle's local units; none when it sees none.
std::optional<Vector2> ScreenToLocal(Vector2 screenPoint, const Transform& rectangle, const Camera* camera);
Vector2 WorldToScreen(Vector3 worldPoint, const Camera* camera);
