#pragma once

#include <cstdint>
#include <memory>

#include "base/Matrix.h"
#include "base/Vector.h"
#include "engine/scene/Component.h"

class RenderTexture;

// Looks along the z axis of its object. Screen points are in pixels from the lower left corner, their depth
// is the distance from the camera.
class Camera : public Component {
 public:
  bool orthographic = false;
  float height = 144;      // of what an orthographic camera sees, in world units
  float fieldOfView = 60;  // of any other, from bottom to top in degrees
  float nearPlane = 0.3f;
  float farPlane = 1000;
  std::uint32_t cullingMask = ~0u;  // one bit for each layer that it sees

  Vector3 WorldToScreen(Vector3 worldPoint) const;
  Vector3 ScreenToWorld(Vector3 screenPoint) const;
  // What brings world points into the range -1 to 1.
  Matrix View() const;
};
