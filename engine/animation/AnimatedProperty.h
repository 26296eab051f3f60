#pragma once

#include <functional>
#include <optional>
#include <string_view>

#include "engine/animation/AnimatorStates.h"
#include "engine/scene/Object.h"

// A property of one object that clips animate: up to four numbers, or a sprite.
struct AnimatedProperty {
  Ref<SceneThing> owner;
  std::function<Vector4()> read;  // null if the value can't be blended
  std::function<void(const AnimationClip::Key&)> write;
  bool isAngle = false;

  // Returns none if the object has no such property.
  static std::optional<AnimatedProperty> Find(Object& object, std::string_view name);

  // Parses a value as `.anim` files write it for this property. Throws a `ValueError`.
  static void ReadKey(std::string_view property, std::string_view text, AnimationClip::Key& key);
};
