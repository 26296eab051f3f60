#pragma once

#include <cstdint>
#include <memory>
#include <string_view>

#include "base/Color.h"
#include "base/Matrix.h"
#include "base/Vector.h"
#include "engine/scene/Component.h"

class Texture;

// Looks along the z axis of its object. Screen points are in pixels from the lower left corner; their depth is the
// distance from the camera in world units.
//
// A picture narrower than 4:3 shows as much from side to side as one of 4:3, and more above and below, because what a
// match needs lies side by side.
class Camera : public Component {
 public:
  static constexpr std::string_view MainTag = "MainCamera";
  static Camera* Main();  // on the object with this tag; null if it is missing or disabled

  bool orthographic = false;
  float height = 144;      // of the visible part of the world, for an orthographic camera
  float fieldOfView = 60;  // vertical, in degrees; for pictures of 4:3 or wider
  float nearPlane = 0.3f;
  float farPlane = 1000;
  std::uint32_t cullingMask = ~0u;  // one bit for each visible layer

  // A camera with a target draws into it and not on the screen, and only when `Render` is called. `Render` draws
  // everything as it is at that moment, so canvases may be activated just for the call.
  std::shared_ptr<Texture> target;
  Color background = Color::Clear;
  void Render() const;

  Vector3 WorldToScreen(Vector3 worldPoint) const;
  Vector3 ScreenToWorld(Vector3 screenPoint) const;

  // The matrix that leads from the world to clip space, for a picture of this size.
  Matrix ViewProjection(Vector2 pictureSize) const;
  // The same for canvases without a camera: an orthographic view from the front, at least 144 world units high and 192
  // wide.
  static Matrix DefaultViewProjection(Vector2 pictureSize);
  static float UsualHeight(Vector2 pictureSize);
  // Half the height that a perspective camera sees at a distance of one.
  float Reach(Vector2 pictureSize) const;
};
