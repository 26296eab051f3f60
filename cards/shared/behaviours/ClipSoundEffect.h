#pragma once

#include "cards/sound/SoundManager.h"
#include "engine/animation/Animator.h"
#include "engine/mediation/View.h"

namespace Shared::Behaviours {

// Plays the effect that a clip of the animator beside it calls: <Call at="0" name="Bing"/>. It ignores other calls.
class ClipSoundEffect : public Qel::Mediation::View {
 public:
  void PostConstruct() override {
    Get<Animator>()->Called.AddListener(lifetime, [this](const std::string& name) {
      using enum Utils::Sound::Effect;
      constexpr std::pair<std::string_view, Utils::Sound::Effect> Effects[] = {
          {"Bing", Bing}, {"Biiing", Biiing}, {"Click", Click}, {"Timeout", Timeout}};
      for (const auto& [known, effect] : Effects)
        if (known == name) Sound->Effect().Play(effect);
    });
  }

 private:
  Injected<Utils::Sound::ISoundManager> Sound{this};
};

}  // namespace Shared::Behaviours
