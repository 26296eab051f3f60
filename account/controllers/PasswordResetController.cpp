/*
 * Requests a password reset and reports the outcome by signal, keeping the address in between
 * because OnReply takes it from the field and not from the reply.
 */
#include "account/controllers/PasswordResetController.h"

#include "account/Message.h"

namespace Account::Controllers {

using Message::Mobile::Session::ResetPassword;

void PasswordResetController::PostConstruct() {
  ListenForAnswer(ResetPassword, &PasswordResetController::OnReply);
}

void PasswordResetController::Reset(const std::string& address) {
  email = address;
  Ask(ResetPassword, {{"email", email}});
}

void PasswordResetController::OnReply(const ServerEvent& event) {
  if (event.IsError()) return ResetErrorSignal.Dispatch(Core::Models::GetError(event));
  ResetSuccessSignal.Dispatch(email);
}

}  // namespace Account::Controllers
