#include "social/userinfo/views/UserInfoBoxView.h"

#include "framework/ui/UIHelper.h"

namespace UserInfo::Views {

void UserInfoBoxView::PostConstruct() {
  const auto& ui = *Get<UserInfoBoxMapping>();
  emblemView = ui.Emblem->AddView<Core::Views::Emblem::EmblemView>();
  Qel::UI::UIHelper::DetectClick(*ui.UserInfoButton, {lifetime, [this] { UserInfoSignal.Dispatch(); }});
  ui.UsernameLabel->SetText("");
}

void UserInfoBoxView::UpdateUserInfo(const std::shared_ptr<Core::Models::User>& user) {
  emblemView->SetEmblemFrom(user);
  Get<UserInfoBoxMapping>()->UsernameLabel->SetText(Localizer->UserName(user.get()));
}

void UserInfoBoxMediator::OnRegister() {
  const auto render = [this] { view->UpdateUserInfo(UserController->Me()); };
  listeners.Register(*UserController->Me(), render)
      .Register(view->UserInfoSignal, this, &UserInfoBoxMediator::ToProfile)
      .AddAll();
  render();
}

void UserInfoBoxMediator::ToProfile() {
  static const std::string Profile = "UserInfo";
  const auto current = Switcher->Current();
  if (!current || current->Name != Profile) Switcher->To(Profile);
}

}  // namespace UserInfo::Views
