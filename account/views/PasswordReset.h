#pragma once

#include "account/controllers/PasswordResetController.h"
#include "account/views/DialogView.h"
#include "engine/mediation/Mapped.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "framework/i18n/IBabel.h"
#include "framework/sections/viewbased/SectionMediator.h"

namespace Account::Views {

struct PasswordResetMapping : DialogMapping {
  Field<Button> CloseButton{this, "CloseButton"};
  Field<Button> PasswordResetButton{this, "PasswordResetButton"};
  Field<InputField> Email{this, "Email"};
};

class PasswordResetView : public Qel::Mediation::Mapped<PasswordResetMapping, DialogView> {
 public:
  Signal<std::string> PasswordResetButtonClickSignal;  // with what is written as the address
  Signal<> CloseButtonClickSignal;
  void Init() override;
};

// The screen stays open after either answer: the player may have mistyped his address.
class PasswordResetMediator : public Qel::Sections::ViewBased::SectionMediator {
  void Init(const Value&) override;

  Injected<PasswordResetView> View{this};
  Injected<Controllers::IPasswordResetController> PasswordResetController{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
  Injected<Qel::I18n::IBabel> Babel{this};
};

}  // namespace Account::Views
