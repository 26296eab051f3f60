#pragma once

#include "engine/render/Screen.h"
#include "engine/runtime/Runtime.h"

namespace Qel::UI::SafeArea {

// The safe areas of two phones, as shares of the screen, to try layouts with.
class Simulation {
 public:
  static const Simulation IphoneX, IphoneXMax;

  // The safe area in pixels, for the screen as it is turned now.
  Rect SafeArea() const {
    const Screen& screen = Runtime::Current().System<Screen>();
    const float width = static_cast<float>(screen.Width()), height = static_cast<float>(screen.Height());
    const Rect& share = width < height ? normalizedPortrait : normalizedLandscape;
    return {share.x * width, share.y * height, share.width * width, share.height * height};
  }

  const Rect normalizedPortrait, normalizedLandscape;
};

inline const Simulation Simulation::IphoneX{{0, 102.0f / 2436, 1, 2202.0f / 2436},
                                            {132.0f / 2436, 63.0f / 1125, 2172.0f / 2436, 1062.0f / 1125}};
inline const Simulation Simulation::IphoneXMax{{0, 102.0f / 2688, 1, 2454.0f / 2688},
                                               {132.0f / 2688, 63.0f / 1242, 2424.0f / 2688, 1179.0f / 1242}};

}  // namespace Qel::UI::SafeArea
