#include "core/views/users/UserItemView.h"

#include "framework/ui/UIHelper.h"
#include "framework/ui/detectors/Detectors.h"

namespace Core::Views::Users {

void UserInfoHolder::PostConstruct() {
  UIHelper::DetectExplore(
      GetObject(),
      {lifetime,
       [this](bool explores) { explores&& User ? Presenter->OverlayShow(User) : Presenter->OverlayHide(); }},
      {lifetime, [this] {
         if (User) Presenter->PopupShow(User);
       }});
  SetUser(User);
}

// A computer player has no details to show, so his item gets neither the hand cursor nor keyboard focus.
void UserInfoHolder::SetUser(std::shared_ptr<Models::User> value) {
  User = std::move(value);
  if (auto* detector = Get<Qel::UI::Detectors::ExploreDetector>()) detector->SetEnabled(User && !User->ai());
}

void UserItemView::PostConstruct() {
  if (ui->Emblem) emblemView = ui->Emblem->AddView<Emblem::EmblemView>();
  if (!ui->Username) return;
  ui->Username->SetRichText(false);  // players choose their names, and nobody is to colour or hide his
  ui->Username->SetText("");
}

void UserItemView::SetUser(std::shared_ptr<Models::User> value) {
  if (value == user) return;
  user = std::move(value);
  Draw();
}

void UserItemView::Draw() {
  const std::string name = Localizer->Label(user.get());
  if (ui->Username) ui->Username->SetText(name);
  if (ui->UsernameHolder) ui->UsernameHolder->SetActive(!name.empty());
  if (ui->OverlayHolder) ui->OverlayHolder->SetUser(user);
  if (!emblemView) return;
  emblemView->SetEmblemFrom(user);
  if (ui->ShowCountryFlag) {
    emblemView->SetFlag(user ? user->country_iso3() : "", ui->ShowCountryCode);
  } else {
    emblemView->DisableCountryFlag();
  }
}

}  // namespace Core::Views::Users
