/*
 * Sends the typed address to the reset controller and reports the outcome as a notification. The
 * button and the input's submit share one handler, and the controller's two result signals come
 * back to the mediator.
 */
#include "account/views/PasswordReset.h"

#include "framework/ui/UIHelper.h"

namespace Account::Views {

void PasswordResetView::Init() {
  // The text is read inside the lambda, at the moment of the press; reading it in Init would
  // capture what stood there before the player typed.
  const auto reset = [this] { PasswordResetButtonClickSignal.Dispatch(ui->Email->Text()); };
  UIHelper::DetectClick(*ui->PasswordResetButton, {lifetime, reset});
  UIHelper::DetectInputSubmit(*ui->Email, {lifetime, reset});
  UIHelper::DetectClick(*ui->CloseButton, {lifetime, CloseButtonClickSignal});
}

void PasswordResetMediator::Init(const Value&) {
  listeners
      .Register(View->PasswordResetButtonClickSignal,
                [this](const std::string& email) { PasswordResetController->Reset(email); })
      .Register(View->CloseButtonClickSignal, [this] { Switcher->Back(); })
      .Register(PasswordResetController->ResetSuccessSignal,
                [this](const std::string& email) {
                  Notifier->ShowNotification(Babel->Get("sessions.password_reset.success", "email", email));
                })
      .Register(PasswordResetController->ResetErrorSignal,
                [this] { Notifier->ShowError(Babel->Get("sessions.password_reset.not_found")); });
}

}  // namespace Account::Views
