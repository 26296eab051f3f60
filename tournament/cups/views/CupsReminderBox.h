#pragma once

#include "engine/animation/Animator.h"
#include "engine/mediation/Mapped.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "tournament/cups/views/Shared.h"

namespace Tournament::Views::CupsReminder {

struct CupsReminderBoxMapping : Qel::Mediation::ViewMapping {
  Field<CupBrandMapping> CupBrand{this, "CupBrand"};
  Field<Button> OpenMenuButton{this, "OpenMenuButton"};
  Field<Label> CountdownText{this, "CountdownText"};
  Field<Label> CountdownInvertedText{this, "CountdownInvertedText"};  // on the highlight
  Field<CanvasGroup> HighlightAnimationTarget{this, "HighlightAnimationTarget"};
  Field<Animator> SfxCountdownAnimator{this, "SfxCountdownAnimator", Optional};
};

// Counts down to the first cup that the player wants to be reminded of, and opens the menu of them all. A host embeds
// "Tournament/ReminderBox" and adds this view; the rest runs by itself. A host hides the box by switching off an object
// above it; the countdown then goes on without a sound.
class CupsReminderBoxView : public Qel::Mediation::Mapped<CupsReminderBoxMapping> {
 public:
  Signal<> OpenMenuSignal;

  void Init();
  void Render(const Models::Cup* cup);  // none hides it
  void ShowHighlight();

 private:
  void Ring();

  Injected<Localizers::ICupLocalizer> Localizer{this};
  Ref<CupBrandView> brand;
};

}  // namespace Tournament::Views::CupsReminder
