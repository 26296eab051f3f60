#pragma once

#include <cstdint>
#include <limits>
#include <vector>

#include "base/Vector.h"
#include "engine/scene/Component.h"

class Runtime;
struct Ray;

// A box around the pivot of an object in the 3D scene. The pointer meets it behind all canvases, as long as it is
// enabled and the main camera sees its layer.
class BoxCollider : public Component {
 public:
  Vector3 Size() const { return size; }
  void SetSize(Vector3 value);

  void OnEnable() override;
  void OnDisable() override;
  void OnMoved() override;

 private:
  Vector3 size{1, 1, 1};
};

// All colliders that are active.
class Colliders {
 public:
  explicit Colliders(Runtime&) {}

  bool IsEmpty() const { return all.empty(); }
  // The nearest collider along the ray, up to a distance in world units. `layers` has one bit for each layer that
  // counts.
  BoxCollider* Nearest(const Ray& ray, float distance = std::numeric_limits<float>::max(),
                       std::uint32_t layers = ~0u) const;

 private:
  friend class BoxCollider;
  std::vector<BoxCollider*> all;
};
