#pragma once

#include <utility>
#include <vector>

#include "account/models/Session.h"
#include "account/profile/services/IPlugin.h"
#include "account/profile/views/Inputs.h"
#include "engine/ui/Button.h"
#include "framework/notifications/Notifier.h"
#include "framework/sections/viewbased/DialogSectionView.h"
#include "framework/sections/viewbased/SectionMediator.h"

namespace Profile::Views {

struct UpdateProfileMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<Button> CloseButton{this, "CloseButton"};
  Field<Button> SubmitButton{this, "SubmitButton"};
  Field<StringInputMapping> Username{this, "Username"};
  Field<StringInputMapping> Email{this, "Email"};
  Field<CountryInputMapping> Country{this, "Country"};
  Field<CheckboxInputMapping> LegalAge{this, "LegalAge"};
  Field<ClubInputMapping> FavoriteClub{this, "FavoriteClub"};
};

// A form with exactly the fields that the server lacks. The server also judges what is written there.
class UpdateProfileView : public Qel::Sections::ViewBased::DialogSectionView<UpdateProfileMapping> {
 public:
  struct Fields {
    static constexpr const char *username = "username", *email = "email", *country = "country",
                                *legal_age = "legal_age", *favorite_club = "favorite_club";
  };
  Signal<Dictionary<std::string, std::string>> SubmitSignal;  // what stands in the shown fields
  Signal<> CancelSignal;
  void Init() override;
  void PrepareFor(const Models::ProfileStatus& status);
  void RenderDenials(const Models::Denails& denials);

 private:
  void Submit();
  std::vector<std::pair<const char*, Ref<AbstractInputView>>> inputs;
};

class UpdateProfileMediator : public Qel::Sections::ViewBased::SectionMediator {
  void Init(const Value& data) override;
  void Prepare() override { SetupController->Load(); }
  void AskToLeave();
  Injected<UpdateProfileView> View{this};
  Injected<Controllers::IProfileController> ProfileController{this};
  Injected<Controllers::IProfileSetupController> SetupController{this};
  Injected<Services::IPlugin> Plugin{this};
  Injected<Account::Models::Session> Session{this, Account::Models::Session::GLOBAL};
  Injected<Qel::Notifications::INotifier> Notifier{this};
  Injected<Qel::I18n::IBabel> Babel{this};
};

}  // namespace Profile::Views
