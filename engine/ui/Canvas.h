#pragma once

#include <optional>
#include <vector>

#include "base/Matrix.h"
#include "base/Vector.h"
#include "engine/scene/Component.h"

class Camera;
class Runtime;

// The root of a tree of graphics. The outermost canvas shows at least its design size, expanded to the shape of
// the screen; one unit of it is 0.1 units of the world. A canvas inside another one can give its part of the tree
// a sorting order of its own.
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

  // The camera that sees this canvas. An inner canvas has the camera of the outermost one, and a canvas without a
  // camera stands as if the usual one saw it.
  Camera* WorldCamera() const;
  void SetWorldCamera(Ref<Camera> value);

  // Whether this is a space: a canvas that stands in the 3D world, measured in world units and not moved by the objects
  // above it, and is seen through the main camera. It counts as the outermost canvas of everything below it, and is
  // drawn in its order like any other canvas.
  //
  //   <Space order="-8">
  //     <Object rotation="90 0 0" scale="0.0005"> … </Object>     on the ground; 2000 of its units are one of the world
  //   </Space>
  bool IsInWorld() const { return isInWorld; }
  void SetInWorld(bool value) { isInWorld = value; }  // call it before the canvas wakes

  Canvas& Outermost();
  const Canvas& Outermost() const;

  void Wake() override;

 private:
  friend class Canvases;
  // What the camera showed when the canvas was last fitted to it.
  struct View {
    Matrix toWorld;
    float height = 0, distance = 0;
    bool operator==(const View&) const = default;
  };
  View Seen() const;
  void Fit();
  void CancelParentTransform();

  std::optional<int> order;
  Vector2 designSize = UsualDesignSize;
  Ref<Camera> camera;
  View fitted;
  bool isInWorld = false;
};

// Keeps the canvases fitted to the screen and to their cameras.
class Canvases {
 public:
  explicit Canvases(Runtime& runtime);

 private:
  friend class Canvas;
  void Follow();
  std::vector<Ref<Canvas>> all;
};

// The ray from the camera through a point of the screen.
struct Ray {
  Vector3 origin, direction;

  // Screen points are in pixels from the lower left corner. Without a camera the ray comes from the one
  // that canvases without a camera use.
  static Ray Through(Vector2 screenPoint, const Camera* camera);
  // The point where the ray meets the plane of a rectangle, in the rectangle's local units; none when it runs along or
  // away from it.
  std::optional<Vector2> Meet(const Transform& rectangle) const;
};

Vector2 WorldToScreen(Vector3 worldPoint, const Camera* camera);
