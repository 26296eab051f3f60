#pragma once

#include "cards/sound/SoundManager.h"
#include "framework/camerahelper/CameraMan.h"
#include "match/controllers/classic/GameMachine.h"

// Camera and sound, which follow the state of the match without a view.
namespace Match::Views::Classic::Helpers {

// Takes the camera to where each state is seen best.
class CameraControl {
 public:
  struct Cam {
    static constexpr const char* Before = "GameBefore";
    static constexpr const char* FieldCloseup = "GameCloseup";
    static constexpr const char* MeCloseup = "GameMeCloseup";
    static constexpr const char* OtherCloseup = "GameOtherCloseup";
    static constexpr const char* PickAoDCloseup = "GamePickAoDCloseup";
    static constexpr const char* PickAoDAddCloseup = "GamePickAoDWithAdditionalsCloseup";
  };
  static constexpr float FadeTime = 0.5f;

  CameraControl(std::shared_ptr<Qel::CameraHelper::CameraMan> cameraMan,
                Controllers::Classic::GameMachine& states);

  void Enable() { listeners.AddAll(); }
  void Disable() { listeners.Clear(); }  // for good

 private:
  const char* Target() const;  // the camera's next place, or none if it is to stay

  const std::shared_ptr<Qel::CameraHelper::CameraMan> cameraMan;
  const Controllers::Classic::GameMachine& states;
  Listeners listeners;
};

// The match's music, and its final whistle.
class SoundControl {
 public:
  SoundControl(std::shared_ptr<Utils::Sound::ISoundManager> sound, Controllers::Classic::GameMachine& states);

  void Disable() { listeners.Clear(); }

 private:
  Listeners listeners;
};

}  // namespace Match::Views::Classic::Helpers
