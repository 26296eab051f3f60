#pragma once

#include <optional>

#include "cards/sound/SoundManager.h"
#include "engine/mediation/Mapped.h"
#include "engine/runtime/Routine.h"
#include "framework/ui/animation/CanvasGroupAnimations.h"

namespace Match::Views::Classic::Dialogs {

// A dialog whose mapping has a `Panel` that pops in and out. Its routine ends when it is hidden or shown again.
template <class Mapping>
class DialogView : public Qel::Mediation::Mapped<Mapping> {
 public:
  void PostConstruct() override {
    Qel::Mediation::Mapped<Mapping>::PostConstruct();
    panel.emplace(*this->ui->Panel);
  }
  void Hide() {
    playback.Stop();
    panel->Out(false);
  }

 protected:
  void Open() { panel->In(false); }
  void Open(Routine play) {
    playback.Stop();
    Open();
    playback = this->Run(std::move(play));
  }

  Injected<Utils::Sound::ISoundManager> Sound{this};

 private:
  std::optional<Qel::UI::Animation::Pop> panel;
  RoutineHandle playback;
};

}  // namespace Match::Views::Classic::Dialogs
