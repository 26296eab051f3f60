/*
 * Sets up the classic column and the missions corner. Most buttons dispatch a shared home signal,
 * but the one for a waiting code goes to its own mediator, which opens the redeem screen. The
 * corner is inactive while the missions menu is open.
 */
#include "shell/mainmenu/areas/Centre.h"

#include "framework/ui/UIHelper.h"
#include "shop/codes/Models.h"

namespace MainMenu::Views {

void PrefillCodeView::PostConstruct() {
  UIHelper::DetectClick(*ui->UseButton, {lifetime, UseSignal});
  // Keeps the box hidden until the mediator supplies a code.
  Fill("");
}

void PrefillCodeView::Fill(const std::string& code) {
  ui->CodeLabel->SetText(code);
  // The limit is exclusive: 16 characters give 0, 17 give 86.
  ui->CodeLabel->SetSize(code.size() > 16 ? 86 : 0);  // a long one would run over the words above it
  GetObject().SetActive(!code.empty());
}

void PrefillCodeMediator::Init() {
  // What the box shows depends on both the code and the onboarding, so a change of either fills it
  // again.
  earlyListeners.Register(PrefilledCodeController->CodeChangeSignal, this, &PrefillCodeMediator::Fill)
      .Register(OnboardingController->SummaryInfo, this, &PrefillCodeMediator::Fill);
  listeners.Register(View->UseSignal, this, &PrefillCodeMediator::Use);
}

void PrefillCodeMediator::Fill() {
  // The box stays hidden for as long as the home tour is needed, even if a code is waiting.
  View->Fill(OnboardingController->NeedMainMenuOnboarding() ? "" : PrefilledCodeController->CurrentCode());
}

void PrefillCodeMediator::Use() {
  // Read again at the click, not taken from the label. If there is no code by then, nothing
  // happens.
  const std::string code = PrefilledCodeController->CurrentCode();
  if (!code.empty()) Switcher->To("RedeemCode", Value::Of(Codes::Models::CodeRedeem::FromManual(code)));
}

void ClassicCenterView::Init() {
  Add<PrefillCodeView>(ui->PrefillCode);
  Map(ui->ActivateCardsButton, Signals->ToCodes);
  Map(ui->LineupsButton, Signals->ToLineups);
  Map(ui->ConnectButton, Signals->ToConnect);
  // Read once, so exactly one of the two holders is active from here on, and this view doesn't
  // switch them later.
  const bool isGuest = UserController->Me()->guest();
  ui->GuestContentHolder->SetActive(isGuest);
  ui->NotGuestContentHolder->SetActive(!isGuest);
}

void MissionsCornerView::Init() {
  Map(ui->ShowMissionsButton, Signals->ShowMissionsMenu);
  Add<DailyTasks::Views::DailyTasksBoxView>(ui->DailyMissionsProgress);
  Add<WeeklyChallenge::Views::WeeklyChallengeBoxView>(ui->WeeklyChallengeBox);
  Add<Tournament::Views::CupsReminder::CupsReminderBoxView>(ui->CupsReminder);
}

void MissionsCornerView::ActivateMissionsButton(bool active) {
  if (ui->ShowMissionsButton) ui->ShowMissionsButton->SetInteractable(active);
  ui->DailyMissionsProgress->SetActiveSelf(active);
  ui->WeeklyChallengeHolder->SetActive(active);
}

void MissionsCornerMediator::Init() {
  listeners.Register(Signals->ShowMissionsMenu, [this] { View->ActivateMissionsButton(false); })
      .Register(Signals->HideMissionsMenu, [this] { View->ActivateMissionsButton(true); });
}

}  // namespace MainMenu::Views
