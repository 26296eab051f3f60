/*
 * Shows the player's own emblem and name and opens the profile on a click. The mediator renders
 * once at registration and again whenever the user model reports a change.
 */
#include "social/userinfo/UserInfoBoxView.h"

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
  // A long name shrinks and then ends in an ellipsis: a second line would run into the levels.
  constexpr float Largest = 78, Smallest = 44;
  Label& name = *Get<UserInfoBoxMapping>()->UsernameLabel;
  name.SetText(Localizer->Label(user.get()));
  // Back to the largest size before measuring, since the previous name may have left a smaller
  // one.
  name.SetSize(Largest);
  // With a width of 400 and a natural width of 600, 400 / (600 + 11) * 78 is about 51.06, which
  // gives size 51. The 11 leaves a small margin.
  const float share = name.GetTransform().Width() / (name.NaturalSize().x + Smallest / 4);
  name.SetSize(std::clamp(std::floor(Largest * share), Smallest, Largest));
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
