#include "shell/mainmenu/areas/Menus.h"

#include "framework/ui/UIHelper.h"

namespace MainMenu::Views {

void MoreMenuView::Init() {
  const auto& ui = Ui<MoreMenuMapping>();
  auto& signals = *Signals;
  auto& config = GameConfigController->Config();
  const auto& pages = Session->WebViews;
  const auto& me = *UserController->Me();
  const auto logout = [this] { Logout(); };

  const struct {
    const Field<Button>& button;
    std::function<void()> action;
    bool isShown = true;
  } entries[] = {
      {ui.Backdrop, [&] { signals.HideMoreMenu.Dispatch(); }},
      {ui.Close, [&] { signals.HideMoreMenu.Dispatch(); }},
      {ui.ClassicHelpButton, [&] { signals.ToHelpCLASSIC.Dispatch(); }, !config.tutorial_video_url().empty()},
      {ui.ContestRulesButton, [&] { signals.ToContestRules.Dispatch(); }, pages.HasContestRulesUrl()},
      {ui.PremiumContestButton, [&] { signals.ToPremiumContest.Dispatch(); }, pages.HasPremiumContestUrl()},
      {ui.PrizesButton, [&] { signals.ToPrizes.Dispatch(); }, pages.HasPrizesUrl()},
      {ui.VipEventsButton, [&] { signals.ToVIPsHub.Dispatch(); }, config.vips()->enabled()},
      {ui.CreditsButton, [&] { signals.ToCredits.Dispatch(); }},
      {ui.SettingsButton, [&] { signals.ToSettings.Dispatch(); }},
      {ui.ServerConsoleButton, [&] { signals.ToServerConsole.Dispatch(); }, me.admin()},
      {ui.AssetExplorerButton, [&] { signals.ToAssetExplorer.Dispatch(); }, me.admin()},
      {ui.ConnectButton, [&] { signals.ToConnect.Dispatch(); }, me.guest()},
      {ui.AccountSettingsButton, [&] { signals.ToAccountSettings.Dispatch(); }, !me.guest()},
      {ui.LogoutButton, logout, !me.guest() && config.can_logout()},
      {ui.LogoutAndDeleteButton, logout, me.guest() && config.can_logout()},
  };
  for (const auto& entry : entries) {
    Map(entry.button, entry.action);
    if (entry.button) entry.button->GetObject().SetActive(entry.isShown);
  }
}

// What a guest has is gone when he leaves.
void MoreMenuView::Logout() {
  if (!UserController->Me()->guest()) return SessionController->Logout();
  Notifier->ShowQuestion(Babel->Get("settings.account.guest_logout_and_delete_confirm"),
                         Babel->Get("settings.account.guest_logout_and_delete_confirm_yes"),
                         Babel->Get("gen.cancel"), {lifetime, [this] { SessionController->Logout(); }});
}

void BottomBarView::Init() {
  const auto& ui = Ui<BottomBarMapping>();
  Map(ui.StoreButton, Signals->ToStore);
  Map(ui.BinderButton, Signals->ToVirtualBinder);
  Map(ui.DivisionsButton, Signals->ToDivisions);
  Map(ui.RankingButton, Signals->ToRankings);
  Map(ui.RulesButton, Signals->ToHelpCLASSIC);
  Map(ui.MoreButton, [this] { (inMoreMenu ? Signals->HideMoreMenu : Signals->ShowMoreMenu).Dispatch(); });
  if (ui.TutorialVideoButton) {
    const bool hasVideo = !GameConfigController->Config().tutorial_video_url().empty();
    Qel::UI::UIHelper::DetectPressDown(*ui.TutorialVideoButton,
                                       {lifetime, [this, button = ui.TutorialVideoButton.Get()] {
                                          if (button->Interactable()) {
                                            Signals->ToTutorialVideo.Dispatch();
                                          }
                                        }});
    ui.TutorialVideoButton->GetObject().SetActive(hasVideo);
    if (ui.RulesButton) ui.RulesButton->GetObject().SetActive(!hasVideo);
  }
  Signals->ShowMoreMenu.AddListener(lifetime, [this] { OnMoreMenu(true); });
  Signals->HideMoreMenu.AddListener(lifetime, [this] { OnMoreMenu(false); });
}

void BottomBarView::OnMoreMenu(bool isOpen) {
  inMoreMenu = isOpen;
  const auto& ui = Ui<BottomBarMapping>();
  for (const auto* button : {&ui.StoreButton, &ui.BinderButton, &ui.DivisionsButton, &ui.RankingButton,
                             &ui.RulesButton, &ui.TutorialVideoButton}) {
    if (*button) (*button)->SetInteractable(!isOpen);
  }
  ui.MoreButtonIcon->SetPicture((isOpen ? ui.HideMoreMenuSprite : ui.ShowMoreMenuSprite).Get());
}

void MissionsMenuView::Init() {
  const auto& ui = Ui<MissionsMenuMapping>();
  Map(ui.Backdrop, Signals->HideMissionsMenu);
  Map(ui.Close, Signals->HideMissionsMenu);
}

}  // namespace MainMenu::Views
