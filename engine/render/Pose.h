#pragma once

#include <unordered_map>

#include "base/Matrix.h"
#include "base/Vector.h"

class Object;
class Runtime;

// How an object with everything below it is drawn, seen from where it stands. Layout, tweens and pointers don't
// notice: a pressed button gives way without leaving its place.
struct Pose {
  Vector2 shift;
  float scale = 1;  // around the middle of its rectangle
  float turn = 0;   // degrees, too

  bool operator==(const Pose&) const = default;
};

class Poses {
 public:
  explicit Poses(Runtime&) {}

  void Set(const Object& object, const Pose& pose);  // `{}` puts it back
  // What the poses at and above an object do to its points in the world; false when there are none.
  bool Find(const Object& object, Matrix& matrix) const;

 private:
  std::unordered_map<const Object*, Pose> poses;
};
