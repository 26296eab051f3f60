/*
 * Carries the sign-in form from its inputs to the right controller. Pressing the button and
 * submitting the password field both raise SubmitSignal, so the mediator has one path for them. It
 * reads the form only then, and handles closing and the way to the password reset through the
 * switcher.
 */
#include "account/views/Login.h"

#include "framework/ui/UIHelper.h"

namespace Account::Views {

void LoginView::Init() {
  UIHelper::DetectClick(*ui->LoginButton, {lifetime, SubmitSignal});
  UIHelper::DetectInputSubmit(*ui->PasswordInput, {lifetime, SubmitSignal});
  UIHelper::DetectClick(*ui->CloseButton, {lifetime, CloseSignal});
  UIHelper::DetectClick(*ui->PasswordResetButton, {lifetime, PasswordResetSignal});
}

LoginView::FormData LoginView::Data() const { return {ui->EmailInput->Text(), ui->PasswordInput->Text()}; }

void LoginView::SetData(const FormData& data) {
  ui->EmailInput->SetText(data.Email);
  ui->PasswordInput->SetText(data.Password);
}

void LoginMediator::Init(const Value&) {
  listeners.Register(View->SubmitSignal, this, &LoginMediator::Submit)
      .Register(View->CloseSignal, [this] { Switcher->Back(); })
      .Register(View->PasswordResetSignal, [this] { Switcher->To("PasswordReset"); });
}

void LoginMediator::Submit() {
  const auto [email, password] = View->Data();
  // A guest who is linking an account uses this same form, and his credentials must go to the
  // connection instead of starting an ordinary sign-in.
  if (StrategyController->IsConnecting()) {
    ConnectController->ConnectWithCredentials(email, password);
  } else {
    LoginController->LoginViaCredentials(email, password);
  }
}

}  // namespace Account::Views
