#include "account/views/Login.h"

#include "framework/ui/UIHelper.h"

namespace Account::Views {

using Qel::UI::UIHelper;

void LoginView::Init() {
  const auto& ui = *Get<LoginMapping>();
  UIHelper::DetectClick(*ui.LoginButton, {lifetime, [this] { SubmitSignal.Dispatch(); }});
  UIHelper::DetectInputSubmit(*ui.PasswordInput, {lifetime, [this] { SubmitSignal.Dispatch(); }});
  UIHelper::DetectClick(*ui.CloseButton, {lifetime, [this] { CloseSignal.Dispatch(); }});
  UIHelper::DetectClick(*ui.PasswordResetButton, {lifetime, [this] { PasswordResetSignal.Dispatch(); }});
}

LoginView::FormData LoginView::Data() const {
  const auto& ui = *Get<LoginMapping>();
  return {ui.EmailInput->Text(), ui.PasswordInput->Text()};
}

void LoginView::SetData(const FormData& data) {
  const auto& ui = *Get<LoginMapping>();
  ui.EmailInput->SetText(data.Email);
  ui.PasswordInput->SetText(data.Password);
}

void LoginMediator::Init(const Value&) {
  listeners.Register(View->SubmitSignal, this, &LoginMediator::Submit)
      .Register(View->CloseSignal, [this] { Switcher->Back(); })
      .Register(View->PasswordResetSignal, [this] { Switcher->To("PasswordReset"); });
}

void LoginMediator::Submit() {
  const auto [email, password] = View->Data();
  if (StrategyController->IsConnecting()) {
    ConnectController->ConnectWithCredentials(email, password);
  } else {
    LoginController->LoginViaCredentials(email, password);
  }
}

}  // namespace Account::Views
