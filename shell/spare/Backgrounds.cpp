/*
 * Shows the clear picture first, then lets each ToStart signal of the switcher choose between
 * clear and blurred by the section's exact name.
 */
#include "shell/spare/Backgrounds.h"

namespace Behaviours {

void AppBackgroundSwitcher::Start() {
  View::Start();
  Get<RawImage>()->SetTexture(ClearBackground);
  Switcher->Signals.ToStart.AddListener(lifetime, this, &AppBackgroundSwitcher::Show);
}

void AppBackgroundSwitcher::Show(const std::string& section) {
  const bool isClear = section == "World.Home" || section == "Connect";
  Get<RawImage>()->SetTexture(isClear ? ClearBackground : BlurredBackground);
}

}  // namespace Behaviours
