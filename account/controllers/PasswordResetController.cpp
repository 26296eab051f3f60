#include "account/controllers/PasswordResetController.h"

#include "account/Message.h"

namespace Account::Controllers {

using Message::Mobile::Session::ResetPassword;

void PasswordResetController::PostConstruct() {
  Api->dispatcher.AddSubscriber(lifetime, ResetPassword, this, &PasswordResetController::OnReply);
}

void PasswordResetController::Reset(const std::string& address) {
  email = address;
  Suspender->Delay(this, false);
  Api->Send(ResetPassword, {{"email", email}});
}

void PasswordResetController::OnReply(const Qel::Remote::ServerEvent& event) {
  Suspender->Finish(this);
  if (event.IsError()) return ResetErrorSignal.Dispatch(Core::Models::GetError(event));
  ResetSuccessSignal.Dispatch(email);
}

}  // namespace Account::Controllers
