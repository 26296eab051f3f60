#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/animation/Ease.h"

// A motion as data: values over time on properties of an object and of what stands below it, and calls at
// times.
struct AnimationClip {
  float length = 0;
  bool looping = false;
};
