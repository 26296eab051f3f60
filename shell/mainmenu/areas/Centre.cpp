#include "shell/mainmenu/areas/Centre.h"

#include "framework/ui/UIHelper.h"
#include "shop/codes/Models.h"

namespace MainMenu::Views {

void PrefillCodeView::PostConstruct() {
  Qel::UI::UIHelper::DetectClick(*Get<PrefillCodeMapping>()->UseButton,
                                 {lifetime, [this] { UseSignal.Dispatch(); }});
  Fill("");
}

void PrefillCodeView::Fill(const std::string& code) {
  Get<PrefillCodeMapping>()->CodeLabel->SetText(code);
  GetObject().SetActive(!code.empty());
}

void PrefillCodeMediator::Init() {
  earlyListeners.Register(PrefilledCodeController->CodeChangeSignal, this, &PrefillCodeMediator::Fill)
      .Register(OnboardingController->SummaryInfo, this, &PrefillCodeMediator::Fill);
  listeners.Register(view->UseSignal, this, &PrefillCodeMediator::Use);
}

void PrefillCodeMediator::Fill() {
  view->Fill(OnboardingController->NeedMainMenuOnboarding() ? "" : PrefilledCodeController->CurrentCode());
}

void PrefillCodeMediator::Use() {
  const std::string code = PrefilledCodeController->CurrentCode();
  if (!code.empty()) Switcher->To("RedeemCode", Value::Of(Codes::Models::CodeRedeem::FromManual(code)));
}

void ClassicCenterView::Init() {
  const auto& ui = Ui<ClassicCenterMapping>();
  if (ui.PrefillCode) ui.PrefillCode->AddView<PrefillCodeView>();
  Map(ui.ActivateCardsButton, Signals->ToCodes);
  Map(ui.LineupsButton, Signals->ToLineups);
  Map(ui.ConnectButton, Signals->ToConnect);
  const bool isGuest = UserController->Me()->guest();
  ui.GuestContentHolder->SetActive(isGuest);
  ui.NotGuestContentHolder->SetActive(!isGuest);
}

void MissionsCornerView::Init() {
  const auto& ui = Ui<MissionsCornerMapping>();
  Map(ui.ShowMissionsButton, Signals->ShowMissionsMenu);
  ui.DailyMissionsProgress->AddView<DailyTasks::Views::DailyTasksBoxView>();
  ui.WeeklyChallengeBox->AddView<WeeklyChallenge::Views::WeeklyChallengeBoxView>();
  ui.CupsReminder->AddView<Tournament::Views::CupsReminder::CupsReminderBoxView>();
}

void MissionsCornerView::ActivateMissionsButton(bool active) {
  const auto& ui = Ui<MissionsCornerMapping>();
  ui.ShowMissionsButton->SetInteractable(active);
  ui.DailyMissionsProgress->SetActiveSelf(active);
  ui.WeeklyChallengeHolder->SetActive(active);
}

void MissionsCornerMediator::Init() {
  listeners.Register(Signals->ShowMissionsMenu, [this] { view->ActivateMissionsButton(false); })
      .Register(Signals->HideMissionsMenu, [this] { view->ActivateMissionsButton(true); });
}

}  // namespace MainMenu::Views
