/*
 * Moves the camera and starts the match's sounds when the game machine changes its state. The
 * camera listener is only registered in the constructor and added by Enable(), while the sound
 * listeners are added at once. Both hold the machine by reference, so it must outlive them or they
 * must be disabled first.
 */
#include "match/views/classic/helpers/Controls.h"

namespace Match::Views::Classic::Helpers {

using Controllers::Classic::GameMachine;

CameraControl::CameraControl(std::shared_ptr<Qel::CameraHelper::CameraMan> cameraMan, GameMachine& states)
    : cameraMan(std::move(cameraMan)), states(states) {
  listeners.Register(states.StateChangeSignal, [this] {
    if (const char* target = Target()) this->cameraMan->FadeTo(target, FadeTime)->Play();
  });
}

// The first state that matches decides. Picking an AoD with additional items gives
// PickAoDAddCloseup, without them PickAoDCloseup; a state not named here falls through to
// FieldCloseup.
const char* CameraControl::Target() const {
  if (states.IsIn(states.Prepared) || states.IsIn(states.Initialized)) return nullptr;
  if (states.IsIn(states.OwnPickCard) || states.IsIn(states.OwnPickPenaltyShooter)) return Cam::MeCloseup;
  if (states.IsIn(states.OwnPickAoD))
    return states.OwnPickAoD->Info.additionals.Items.IsEmpty() ? Cam::PickAoDCloseup : Cam::PickAoDAddCloseup;
  if (states.IsIn(states.OwnPickOpponentCard)) return Cam::OtherCloseup;
  return states.IsIn(states.Finished) ? Cam::Before : Cam::FieldCloseup;
}

SoundControl::SoundControl(std::shared_ptr<Utils::Sound::ISoundManager> sound, GameMachine& states) {
  listeners
      .Register(states.StateChangeSignal,
                [sound, &states] {
                  if (states.IsIn(states.Playing)) sound->Ambient().Play(Utils::Sound::Track::Game);
                  if (states.IsIn(states.Finished)) sound->Effect().Play(Utils::Sound::Effect::EndGame);
                })
      .AddAll();
}

}  // namespace Match::Views::Classic::Helpers
