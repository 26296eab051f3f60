/*
 * Wires the buttons of the bottom bar, the more menu and the missions menu. The menus are opened
 * and closed by signals alone: buttons dispatch them, and the menu's mediator and the bar each
 * react for themselves. This keeps the bar in step however the menu is closed. Configuration and
 * user are read once, in `Init`, to decide which buttons appear.
 */
#include "shell/mainmenu/areas/Menus.h"

#include "framework/animation/AnimatorCrossFade.h"
#include "framework/queues/Q.h"
#include "framework/ui/UIHelper.h"

namespace MainMenu::Views {

void MoreMenuView::Init() {
  const auto& config = GameConfigController->Config();
  const auto& pages = Session->WebViews;
  const auto& me = *UserController->Me();

  // Holds the field and not the button, since the template may lack it. The references are used
  // only within `Init`. With `can_logout` on, a guest gets `LogoutAndDeleteButton` and others get
  // `LogoutButton`; with it off, neither is shown.
  const struct {
    const Field<Button>& button;
    Signal<>& signal;
    bool isShown = true;
  } entries[] = {
      {ui->Backdrop, Signals->HideMoreMenu},
      {ui->Close, Signals->HideMoreMenu},
      {ui->NewsButton, Signals->ToNews},
      {ui->ClassicHelpButton, Signals->ToHelpCLASSIC, config.hasTutorialVideoUrl()},
      {ui->ContestRulesButton, Signals->ToContestRules, pages.HasContestRulesUrl()},
      {ui->PremiumContestButton, Signals->ToPremiumContest, pages.HasPremiumContestUrl()},
      {ui->PrizesButton, Signals->ToPrizes, pages.HasPrizesUrl()},
      {ui->VipEventsButton, Signals->ToVIPsHub, config.vips()->enabled()},
      {ui->CreditsButton, Signals->ToCredits},
      {ui->SettingsButton, Signals->ToSettings},
      {ui->ServerConsoleButton, Signals->ToServerConsole, me.admin()},
      {ui->AssetExplorerButton, Signals->ToAssetExplorer, me.admin()},
      {ui->ConnectButton, Signals->ToConnect, me.guest()},
      {ui->AccountSettingsButton, Signals->ToAccountSettings, !me.guest()},
      {ui->LogoutButton, logoutSignal, !me.guest() && config.can_logout()},
      {ui->LogoutAndDeleteButton, logoutSignal, me.guest() && config.can_logout()},
  };
  for (const auto& entry : entries) {
    // Hidden buttons are wired as well; only their objects are inactive.
    Map(entry.button, entry.signal);
    if (entry.button) entry.button->GetObject().SetActive(entry.isShown);
  }
  Add<UserSurvey::Views::SurveyBoxView>(ui->SurveyBox);
  Add<IngameScreenshots::Views::HubButtonConfigView>(ui->ScreenshotsHubButton);
  // Both logout buttons dispatch this signal, so `Logout` decides by the user, not by the button.
  logoutSignal.AddListener(lifetime, this, &MoreMenuView::Logout);
}

// A guest loses his cards and coins when he signs out, so he is asked first.
void MoreMenuView::Logout() {
  if (!UserController->Me()->guest()) return SessionController->Logout();
  Notifier->ShowQuestion(Babel->Get("settings.account.guest_logout_and_delete_confirm"),
                         Babel->Get("settings.account.guest_logout_and_delete_confirm_yes"),
                         Babel->Get("gen.cancel"), {lifetime, [this] { SessionController->Logout(); }});
}

void BottomBarView::Init() {
  Map(ui->StoreButton, Signals->ToStore);
  Map(ui->BinderButton, Signals->ToVirtualBinder);
  Map(ui->DivisionsButton, Signals->ToDivisions);
  Map(ui->RankingButton, Signals->ToRankings);
  Map(ui->RulesButton, Signals->ToHelpCLASSIC);
  // The signal is chosen at the press. `inMoreMenu` follows the listeners below, so it is also
  // right after the menu was closed by its backdrop.
  Map(ui->MoreButton, [this] { (inMoreMenu ? Signals->HideMoreMenu : Signals->ShowMoreMenu).Dispatch(); });
  Add<VirtualBinder::Views::BinderBox::BinderBoxView>(ui->BinderBox);
  if (ui->TutorialVideoButton) {
    const bool hasVideo = GameConfigController->Config().hasTutorialVideoUrl();
    UIHelper::DetectPressDown(*ui->TutorialVideoButton,
                              {lifetime, [this, button = ui->TutorialVideoButton.Get()] {
                                 // This listens for the press itself, so it checks for the state
                                 // that `OnMoreMenu` sets while the menu is open.
                                 if (button->Interactable()) {
                                   Signals->ToTutorialVideo.Dispatch();
                                 }
                               }});
    // With a video its button replaces the rules button. If the template has no video button, the
    // rules button is left as it is.
    ui->TutorialVideoButton->GetObject().SetActive(hasVideo);
    if (ui->RulesButton) ui->RulesButton->GetObject().SetActive(!hasVideo);
  }
  Signals->ShowMoreMenu.AddListener(lifetime, [this] { OnMoreMenu(true); });
  Signals->HideMoreMenu.AddListener(lifetime, [this] { OnMoreMenu(false); });
}

Qel::Queues::Step BottomBarView::WithButtons(const std::string& state) {
  // The bar and its buttons play the same state side by side. Without an animator for the bar,
  // `CrossFade` gives a plain step, and the buttons still play.
  const auto all = Qel::Queues::Q::Parallel();
  all->Add(CrossFade(state));
  for (const auto& button : ui->Buttons) {
    // Leaves out buttons that are inactive themselves or lie under an inactive parent.
    if (!button->GetObject().ActiveInHierarchy()) continue;
    all->Add(std::make_shared<Qel::Animation::AnimatorCrossFade>(Ref<Animator>(button->Animator), state, 0.0f,
                                                                 0, false));
  }
  return all;
}

void BottomBarView::OnMoreMenu(bool isOpen) {
  inMoreMenu = isOpen;
  // `MoreButton` is missing from this list on purpose: it has to stay usable to close the menu
  // again.
  for (const auto* button : {&ui->StoreButton, &ui->BinderButton, &ui->DivisionsButton, &ui->RankingButton,
                             &ui->RulesButton, &ui->TutorialVideoButton}) {
    if (*button) (*button)->SetInteractable(!isOpen);
  }
  ui->MoreMenuHints->SetActive(!isOpen);
  // The icon shows what the next press will do, so an open menu gets the hide picture.
  ui->MoreButtonIcon->SetPicture((isOpen ? ui->HideMoreMenuSprite : ui->ShowMoreMenuSprite).Get());
}

void MissionsMenuView::Init() {
  Add<DailyTasks::Views::DailyTasksBoxView>(ui->DailyTasksBox);
  // Both buttons dispatch the signal that also makes the missions corner active again.
  Map(ui->Backdrop, Signals->HideMissionsMenu);
  Map(ui->Close, Signals->HideMissionsMenu);
}

}  // namespace MainMenu::Views
