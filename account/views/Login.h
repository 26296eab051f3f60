/*
 * Declares the form for signing in with credentials, split into mapping, view and mediator. The
 * view knows only its widgets and raises signals without arguments; the mediator answers them by
 * pulling the form's data from the view and choosing a controller.
 */
#pragma once

#include "account/controllers/StrategyController.h"
#include "account/views/DialogView.h"
#include "engine/mediation/Mapped.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "framework/sections/viewbased/SectionMediator.h"

namespace Account::Views {

struct LoginMapping : DialogMapping {
  Field<Button> CloseButton{this, "CloseButton"};
  Field<Button> LoginButton{this, "LoginButton"};
  Field<Button> PasswordResetButton{this, "PasswordResetButton"};
  Field<InputField> EmailInput{this, "EmailInput"};
  Field<InputField> PasswordInput{this, "PasswordInput"};
};

// Sign-in with a name and a password.
class LoginView : public Qel::Mediation::Mapped<LoginMapping, DialogView> {
 public:
  // Data fills this by position and Submit unpacks it by position. Both fields are strings, so
  // swapping them here would still compile but exchange address and password.
  struct FormData {
    std::string Email, Password;
  };
  Signal<> SubmitSignal, CloseSignal, PasswordResetSignal;
  void Init() override;
  FormData Data() const;
  void SetData(const FormData& data);
};

class LoginMediator : public Qel::Sections::ViewBased::SectionMediator {
  void Init(const Value&) override;
  // An empty FormData clears both inputs, so nothing typed earlier is left when the screen is
  // prepared.
  void Prepare() override { View->SetData({}); }
  void Submit();

  Injected<LoginView> View{this};
  Injected<Controllers::ILoginController> LoginController{this};
  Injected<Controllers::IConnectController> ConnectController{this};
  Injected<Controllers::IStrategyController> StrategyController{this};
};

}  // namespace Account::Views
