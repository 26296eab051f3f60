#pragma once

#include <string_view>

// How a motion is spread over its time. Templates name them as they are written here.
// clang-format off
enum class Ease {
  Linear,
  InSine, OutSine, InOutSine,
  InQuad, OutQuad, InOutQuad,
  InCubic, OutCubic, InOutCubic,
  InQuart, OutQuart, InOutQuart,
  InQuint, OutQuint, InOutQuint,
  InExpo, OutExpo, InOutExpo,
  InCirc, OutCirc, InOutCirc,
  InElastic, OutElastic, InOutElastic,
  InBack, OutBack, InOutBack,
  InBounce, OutBounce, InOutBounce,
};
// clang-format on

// The share of the way done after a share of the time. Back and elastic go beyond 0 and 1.
float Eased(Ease ease, float time);
void ReadValue(std::string_view name, Ease& value);  // for template files
