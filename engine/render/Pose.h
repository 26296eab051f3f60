#pragma once

#include <unordered_map>

#include "base/Matrix.h"
#include "base/Vector.h"

class Object;
class Runtime;

// Moves an object with everything below it only where it is drawn. Layout, tweens and pointers don't notice: a pressed
// button moves without leaving its place.
struct Pose {
  Vector2 shift;
  float scale = 1;  // around the centre of its rectangle
  float turn = 0;   // degrees, around the same centre

  bool operator==(const Pose&) const = default;
};

class Poses {
 public:
  explicit Poses(Runtime&) {}

  void Set(const Object& object, const Pose& pose);  // `{}` removes it
  // For an object that is being destroyed: another one may get its address, and would be drawn in the wrong place.
  void Forget(const Object& object) { poses.erase(&object); }
  // The combined transformation by the poses of an object and its parents, in world space; false if there are none.
  bool Find(const Object& object, Matrix& matrix) const;

 private:
  std::unordered_map<const Object*, Pose> poses;
};
