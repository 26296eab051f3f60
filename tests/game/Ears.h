#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "cards/sound/SoundManager.h"
#include "engine/inject/Context.h"

// Records the sound effects of all objects that the running scene creates from now on:
//
//   const auto ears = Ears::Open();
//   Do("click Redeem");
//   EXPECT_THAT(ears->Heard(), ElementsAre(Effect::Click));
class Ears : public Utils::Sound::ISoundManager, Utils::Sound::IEffectManager {
 public:
  using Effects = std::vector<Utils::Sound::Effect>;

  static std::shared_ptr<Ears> Open() {
    Injector& injector = Context::Current()->injector;
    const auto ears = std::make_shared<Ears>();
    ears->real = injector.Get<ISoundManager>();
    injector.Unbind<ISoundManager>();
    injector.Bind<ISoundManager>().To(ears);
    return ears;
  }
  Effects Heard() { return std::exchange(heard, {}); }  // since the last call

 private:
  Utils::Sound::IAmbientManager& Ambient() override { return real->Ambient(); }
  IEffectManager& Effect() override { return *this; }
  void Play(Utils::Sound::Effect effect, int) override {
    if (!isMuted) heard.push_back(effect);
  }
  void CountdownAlertMain(float, float) override { Play(Utils::Sound::Effect::CountdownAlertMain, 0); }
  void Mute() override { isMuted = true; }
  void Unmute() override { isMuted = false; }

  std::shared_ptr<ISoundManager> real;
  Effects heard;
  bool isMuted = false;
};
