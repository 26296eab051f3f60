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
// A picture that is higher than 4:3 shows as much from side to side as one of 4:3, and more above and below: what a match
// needs stands side by side.
class Camera : public Component {
 public:
  static constexpr std::string_view MainTag = "MainCamera";
  static Camera* Main();  // the enabled one on the object with that tag, or none

  bool orthographic = false;
  float height = 144;      // of what an orthographic camera sees, in world units
  float fieldOfView = 60;  // of any other, from bottom to top in degrees, in a picture of 4:3 or wider
  float nearPlane = 0.3f;
  float farPlane = 1000;
  std::uint32_t cullingMask = ~0u;  // one bit for each layer that it sees

  // A camera with a target draws nothing on the screen. It is drawn when `Render` is called, inside the call, with
  // everything as it is then: its canvases may be switched on only for that.
  std::shared_ptr<Texture> target;
  Color background = Color::Clear;
  void Render() const;

  Vector3 WorldToScreen(Vector3 worldPoint) const;
  Vector3 ScreenToWorld(Vector3 screenPoint) const;

  // What brings world points into the range -1 to 1 for a picture of this size.
  Matrix ViewProjection(Vector2 pictureSize) const;
  // The same for canvases without a camera: from the front, 144 units of the world high or 192 wide.
  static Matrix DefaultViewProjection(Vector2 pictureSize);
  static float UsualHeight(Vector2 pictureSize);
  // How far one with perspective sees up and down at a distance of one.
  float Reach(Vector2 pictureSize) const;
};
