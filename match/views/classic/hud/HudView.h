#pragma once

#include "engine/mediation/Mapped.h"
#include "framework/i18n/IBabel.h"
#include "framework/ui/animation/CanvasGroupAnimations.h"
#include "match/models/Players.h"

class Context;

// What lies flat above the pitch: both players and the score, what to do now, and the buttons in the corners.
namespace Match::Views::Classic::Hud {

struct HudMapping;

class HudView : public Qel::Mediation::Mapped<HudMapping> {
 public:
  std::optional<Qel::UI::Animation::Fade> Panel;

  void PostConstruct() override;
  void MountParts();
  void RenderRound(const Models::Round& round);

 private:
  Injected<Qel::I18n::IBabel> Babel{this};
};

void Perform(Context& context);
void NameTypes();

}  // namespace Match::Views::Classic::Hud
