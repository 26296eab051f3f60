/*
 * Shows the player's level beside either a progress bar or a points text, never both. The mediator
 * hands the controller's record to the view on registration and again whenever its listener fires.
 * The view picks the holder from the configuration and the world.
 */
#include "meta/xpprogress/XpProgressBoxView.h"

namespace XpProgress::Views {

void XpProgressBoxView::PostConstruct() {
  levelView = ui->UserLevel->AddView<Core::Views::Users::UserLevelView>();
  ui->ProgressBar->Set(0);
  ui->CurrentXpText->SetText("");
  ui->ProgressHolder->SetActive(false);
  ui->CurrentXpHolder->SetActive(false);
}

void XpProgressBoxView::Render(const XpProgressInfo& info) {
  const bool showsPoints =
      GameConfigController->Config().divisions()->enabled() && WorldResolver->InClassic();
  const auto show = [](Object& holder, bool shown, float minimumWidth) {
    // Being chosen is not enough: with the default minimum of 100, a holder 99 wide stays hidden
    // and one 100 wide shows.
    holder.SetActive(shown && holder.transform.Width() >= minimumWidth);
  };
  ui->CurrentXpText->SetText(Localizer->Xp(info.current_xp()));
  show(*ui->CurrentXpHolder, showsPoints, ui->minXpTextAreaWidthForActivation);
  show(*ui->ProgressHolder, !showsPoints, ui->minProgressBarWidthForActivation);
  levelView->Render(info.current_level(), {}, info.current_division_icon_classic());
  // With a level from 1000 to 1500 and 1200 points, the bar is set to 200 / 500 = 0.4.
  ui->ProgressBar->Set(XpProgressVisualizer::CurrentLevelXpRelative(info));
}

void XpProgressBoxMediator::OnRegister() {
  listeners.Register(XpProgressController->Info(), this, &XpProgressBoxMediator::Render).AddAll();
  // The listener only hears of later changes, so what the controller already holds is drawn here.
  Render();
}

// Without a record the box stays as it is.
void XpProgressBoxMediator::Render() {
  const XpProgressInfo& info = XpProgressController->Info();
  if (info.IsValid()) View->Render(info);
}

}  // namespace XpProgress::Views
