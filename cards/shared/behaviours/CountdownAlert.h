#pragma once

#include <cmath>

#include "cards/sound/SoundManager.h"
#include "core/views/countdown/Countdowns.h"
#include "engine/mediation/View.h"

namespace Shared::Behaviours {

// Lets the player hear the last seconds of the countdown on its object, each a little louder and higher. It is enabled
// while he is the one who has to act.
class CountdownAlert : public Qel::Mediation::View {
 public:
  void Update() override {
    constexpr int Seconds = 5;
    const int left = static_cast<int>(std::ceil(Get<Core::Views::Countdown::CountdownHolder>()->Left()));
    if (std::exchange(shown, left) <= left || left < 1 || left > Seconds) return;
    const float part = static_cast<float>(Seconds - left) / Seconds;
    if (left == 1)
      Sound->Effect().Play(Utils::Sound::Effect::CountdownAlertEnd);
    else
      Sound->Effect().CountdownAlertMain(1 + 0.25f * part, 0.6f + 0.4f * part);
  }

 private:
  int shown = 0;  // seconds
  Injected<Utils::Sound::ISoundManager> Sound{this};
};

}  // namespace Shared::Behaviours
