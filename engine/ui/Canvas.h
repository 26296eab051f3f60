#pragma once

#include <optional>
#include <vector>

#include "base/Vector.h"
#include "engine/scene/Component.h"

class Camera;
class Runtime;

// The ground of a tree of graphics. The outermost canvas shows at least its design size, expanded to the
// shape of the screen, and stands in the world with 0.1 world units for each of its own. A canvas inside
// another one only gives its part a drawing order of its own.
class Canvas : public Component {
 public:
  static constexpr Vector2 DefaultDesignSize{1920, 1440};

  // Canvases are drawn and hit from the lowest order to the highest; equal ones as they follow in the
  // hierarchy. Unless set, an inner canvas lies where its object does.
  int SortingOrder() const;
  void SetSortingOrder(int value);

  Vector2 DesignSize() const { return designSize; }
  void SetDesignSize(Vector2 value);

  // That sees this canvas; an inner canvas has the outermost one's. Without one the canvas fills the screen.
  Camera* WorldCamera() const;
  void SetWorldCamera(Ref<Camera> value);
  Canvas& Outermost();

  void Wake() override;
  void OnEnable() override;
  void OnDisable() override;
};

// All canvases that are active now, in the order in which they are drawn: what is hit first comes last.
class Canvases {
 public:
  explicit Canvases(Runtime& runtime);
  const std::vector<Canvas*>& InOrder();
};

// The point of a rectangle's plane under a screen point, in its local units; none when the camera can't see
// it there.
std::optional<Vector2> ScreenToLocal(Vector2 screenPoint, const Transform& rectangle, const Camera* camera);
Vector2 LocalToScreen(Vector2 point, const Transform& rectangle, const Camera* camera);
