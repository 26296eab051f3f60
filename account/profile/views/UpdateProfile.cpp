#include "account/profile/views/UpdateProfile.h"

#include "framework/ui/UIHelper.h"

namespace Profile::Views {

void UpdateProfileView::Init() {
  inputs = {{Fields::username, ui->Username->AddView<StringInputView>()},
            {Fields::email, ui->Email->AddView<StringInputView>()},
            {Fields::country, ui->Country->AddView<CountryInputView>()},
            {Fields::legal_age, ui->LegalAge->AddView<CheckboxInputView>()},
            {Fields::favorite_club, ui->FavoriteClub->AddView<ClubInputView>()}};
  UIHelper::DetectClick(*ui->SubmitButton, {lifetime, [this] { Submit(); }});
  UIHelper::DetectClick(*ui->CloseButton, {lifetime, CancelSignal});
}

void UpdateProfileView::PrepareFor(const Models::ProfileStatus& status) {
  const bool needed[] = {status.needs_username(), status.needs_email(), status.needs_country(),
                         status.needs_legal_age(), status.needs_favorite_club()};
  for (std::size_t i = 0; i < inputs.size(); ++i) inputs[i].second->Prepare(needed[i]);
}

void UpdateProfileView::Submit() {
  Dictionary<std::string, std::string> values;
  for (const auto& [field, input] : inputs) {
    if (input->IsRelevant()) values[field] = input->GetValue();
  }
  SubmitSignal.Dispatch(values);
}

void UpdateProfileView::RenderDenials(const Models::Denails& denials) {
  for (const auto& [field, input] : inputs) input->RenderDenail(denials.For(field));
}

void UpdateProfileMediator::Init(const Value& data) {
  earlyListeners.Register(ProfileController->UpdateProfileSignal,
                          [this](const std::shared_ptr<Models::UpdateResult>& result) {
                            if (result->denials().IsEmpty()) return;
                            View->RenderDenials(result->denials());
                            SetupController->Load();  // unless it has; he may have had nothing to choose from
                          });
  listeners
      .Register(View->SubmitSignal,
                [this](const Dictionary<std::string, std::string>& fields) {
                  ProfileController->UpdateProfile(fields);
                })
      .Register(View->CancelSignal, this, &UpdateProfileMediator::AskToLeave);
  const auto status = data.If<std::shared_ptr<Models::ProfileStatus>>();
  View->PrepareFor(*(status ? status : Make<Models::ProfileStatus>()));
}

// The start screen then offers a new beginning, so he has to know where his cards are. Without an account they are
// gone.
void UpdateProfileMediator::AskToLeave() {
  const std::string account = Session->UserProfile.email();
  const bool isGuest = account.empty();
  Notifier->ShowQuestion(
      isGuest ? Babel->Get("settings.account.guest_logout_and_delete_confirm")
              : Babel->Get("user_profile.sign_out", "account", account),
      Babel->Get(isGuest ? "settings.account.guest_logout_and_delete_confirm_yes" : "main_menu.more.logout"),
      Babel->Get("gen.cancel"), {lifetime, [this] { Plugin->Logout(); }});
}

}  // namespace Profile::Views
