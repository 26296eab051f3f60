/*
 * Shows the own player's name and emblem, and leads to his profile on a click. The mediator
 * redraws the box whenever the user object reports a change, and turns the view's signal into a
 * change of section.
 */
#include "social/userinfo/views/UserInfoBoxView.h"

#include "framework/ui/UIHelper.h"

namespace UserInfo::Views {

void UserInfoBoxView::PostConstruct() {
  emblemView = ui->Emblem->AddView<Core::Views::Emblem::EmblemView>();
  // The lifetime ties the click listener to this view.
  UIHelper::DetectClick(*ui->UserInfoButton, {lifetime, UserInfoSignal});
  ui->UsernameLabel->SetText("");
}

void UserInfoBoxView::UpdateUserInfo(const std::shared_ptr<Core::Models::User>& user) {
  emblemView->SetEmblemFrom(user);
  ui->UsernameLabel->SetText(Localizer->UserName(user.get()));
}

void UserInfoBoxMediator::OnRegister() {
  const auto render = [this] { View->UpdateUserInfo(UserController->Me()); };
  listeners.Register(*UserController->Me(), render)
      .Register(View->UserInfoSignal, this, &UserInfoBoxMediator::ToProfile)
      .AddAll();
  // The listener only hears of later changes, so the present state is drawn once here.
  render();
}

void UserInfoBoxMediator::ToProfile() {
  static const std::string Profile = "UserInfo";
  const auto current = Switcher->Current();
  // A click while the profile is open does nothing. Without any current section the switch is
  // still made.
  if (!current || current->Name != Profile) Switcher->To(Profile);
}

}  // namespace UserInfo::Views
