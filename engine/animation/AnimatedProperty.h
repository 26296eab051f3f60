#pragma once

#include <functional>
#include <optional>
#include <string_view>

#include "engine/animation/AnimatorStates.h"
#include "engine/scene/Object.h"

// A property of one object as clips move it: up to four numbers, or a sprite.
struct AnimatedProperty {
  Ref<SceneThing> owner;
  std::function<Vector4()> read;  // none for what can't be blended
  std::function<void(const AnimationClip::Key&)> write;
  bool isAngle = false;

  // None when the object has no such property.
  static std::optional<AnimatedProperty> Find(Object& object, std::string_view name);

  // Reads a value as the property is written in files. Throws a `ValueError`.
  static void ReadKey(std::string_view property, std::string_view text, AnimationClip::Key& key);
};
