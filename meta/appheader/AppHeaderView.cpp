/*
 * Draws the header for a mode and passes the taps on its buttons to the controller. A mode comes
 * from the controller's ModeSignal through AppHeaderMediator to AppHeaderView, which hands it to
 * both halves and slides the bar in or out. Taps go the other way, from the buttons through the
 * shared AppHeaderSignals to the controller's signals. Levels and username do not depend on the
 * mode, so RightMediator keeps them up to date separately.
 */
#include "meta/appheader/AppHeaderView.h"

#include "core/config/AppConfig.h"
#include "engine/animation/Tweens.h"
#include "framework/ui/UIHelper.h"

namespace AppHeader::Views {

using Core::Views::Users::UserLevelView;

void LeftView::PostConstruct() {
  UIHelper::DetectClick(*ui->BackButton, {lifetime, Signals->Back});
  UIHelper::DetectClick(*ui->MoreButton, {lifetime, Signals->More});
  ui->CupsReminder->AddView<Tournament::Views::CupsReminder::CupsReminderBoxView>();
}

void LeftView::Render(Mode mode) {
  ui->Back->SetActive(mode != Mode::Main && mode != Mode::Disabled);
  ui->CupsReminderPlace->SetActive(mode != Mode::Main);  // the missions at home have a box of their own
  // Unlike Main, BackOnly leaves the reminder's place active, so the blocker is switched on there.
  ui->CupsReminderHitBlocker->SetActive(mode == Mode::BackOnly);
  ui->More->SetActive(false);
}

void RightView::PostConstruct() {
  classicLevel = ui->ClassicLevel->AddView<UserLevelView>();
  secondModeLevel = ui->SecondModeLevel->AddView<UserLevelView>();
  ui->XpProgressBox->AddView<XpProgress::Views::XpProgressBoxView>();
  ui->UserInfoBox->AddView<UserInfo::Views::UserInfoBoxView>();
  ui->FriendsStatusBox->AddView<Friends::Views::FriendsStatusBoxView>();
  UIHelper::DetectClick(*ui->FriendsButton, {lifetime, Signals->ToFriends});
  ui->MyCoinsBox->AddView<Shop::Views::MyCoinsBox::MyCoinsBoxView>();
  UIHelper::DetectClick(*ui->StoreButton, {lifetime, Signals->ToStore});
  // The text is set once; Render later only shows the tooltip in modes where the buttons do not
  // react.
  ui->Tooltip->Fill(Babel->Get("main_menu.cannot_switch_menu"), "");
  ui->Tooltip->GetObject().SetActive(false);
  // Both level holders stay hidden until RenderLevels picks one, and the username until a screen
  // change asks for it.
  ui->LevelPreviewsHolder->SetActive(false);
  ui->LevelProgressHolder->SetActive(false);
  ui->UsernameHolder->SetActive(false);
  GetObject().SetActive(false);
}

void RightView::Render(Mode mode) {
  const bool reacts = mode == Mode::Default || mode == Mode::Main;
  // Disabled keeps this half active, so that it stays visible while the bar slides away.
  GetObject().SetActive(mode != Mode::BackOnly);
  ui->UserInfoBox->UserInfoButton->SetInteractable(reacts);
  ui->FriendsButton->SetInteractable(reacts);
  ui->FriendsStatusBox->SetActiveSelf(reacts);
  ui->StoreButton->SetInteractable(reacts);
  ui->Tooltip->GetObject().SetActive(!reacts);
}

void RightView::RenderLevels(const std::shared_ptr<Core::Models::User>& user, bool inNoWorld) {
  // Just one of the two holders is active at a time. The badges below are rendered in either case,
  // so they are current when their holder comes back.
  ui->LevelPreviewsHolder->SetActive(inNoWorld);
  ui->LevelProgressHolder->SetActive(!inNoWorld);
  classicLevel->Render(user, "unlimited");
  secondModeLevel->Render(user, std::string(AppConfig::AppHeader::GameModeForSecondLevel));
}

void RightMediator::OnRegister() {
  listeners.Register(*UserController->Me(), [this] { RenderLevels(); })
      .Register(GameConfigController->ConfigSignal, [this] { RenderLevels(); })
      .Register(WorldResolver->ChangeSignal, [this] { RenderLevels(); })
      .Register(Switcher->Signals.ToStart,
                [this](const std::string& section) { View->ShowUsername(section == "World.Home"); })
      .AddAll();
  // The listeners only report later changes, so the present state is drawn here.
  RenderLevels();
}

void AppHeaderView::PostConstruct() {
  left = ui->Left->AddView<LeftView>();
  right = ui->Right->AddView<RightView>();
  // Matches the controller's initial mode, Disabled. It signals only changes, so a first screen
  // that is Disabled too brings no Render to move the bar.
  ui->Header->transform.SetLocalPosition(ui->HeaderDisabledTarget->transform.LocalPosition());
}

void AppHeaderView::Render(Mode mode) {
  left->Render(mode);
  right->Render(mode);
  const Object& target = mode == Mode::Disabled ? *ui->HeaderDisabledTarget : *ui->HeaderEnabledTarget;
  // Ends a slide that is still under way, or two of them would move the same transform to
  // different places.
  Tweens::Stop(&ui->Header->transform);
  Tweens::Move(ui->Header->transform, target.transform.LocalPosition(), ui->Duration).SetEase(Ease::OutCirc);
}

void AppHeaderMediator::OnRegister() {
  // Register only collects these pairs. AddAll connects them once a screen change finishes, and
  // RemoveAll disconnects them when the next one starts, so no tap is passed on before the first
  // ToFinish.
  taps.Register(Signals->Back, Controller->BackSignal)
      .Register(Signals->More, Controller->MoreSignal)
      .Register(Signals->ToFriends, Controller->FriendsSignal)
      .Register(Signals->ToStore, Controller->StoreSignal);
  Switcher->Signals.FromStart.AddListener(lifetime, [this] { taps.RemoveAll(); });
  Switcher->Signals.ToFinish.AddListener(lifetime, [this] { taps.AddAll(); });
  Controller->ModeSignal.AddListener(lifetime, [this](Mode mode) { View->Render(mode); });
}

}  // namespace AppHeader::Views
