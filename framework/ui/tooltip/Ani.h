#pragma once

#include <functional>

#include "engine/scene/Object.h"

namespace Qel::UI::Tooltip {

// Lets a bubble pop up and vanish by its scale. Its owner ticks it once a frame.
class Ani {
 public:
  static constexpr float SpeedIn = 15;
  static constexpr float SpeedOut = 19;

  explicit Ani(Object& target, std::function<void()> afterHide = {});

  bool Showing = false;
  bool Hidden = true;

  void Show();
  void Hide();
  void Tick();

 private:
  Ref<Object> target;
  std::function<void()> afterHide;
  float current = 0;
  float to = 0;
};

// Keeps an element at the pointer.
class Follower {
 public:
  Follower(Transform& container, Transform& target) : container(&container), target(&target) {}
  void Tick();

 private:
  Ref<Transform> container, target;
};

}  // namespace Qel::UI::Tooltip
