#include "account/controllers/LoginController.h"

namespace Account::Controllers {

ISessionTeller& LoginController::Wait() {
  Suspender->Delay(this, false);
  return *Teller;
}

void LoginController::OnReply(const Qel::Remote::ServerEvent& event) {
  Suspender->Finish(this);
  if (event.IsError()) {
    FailedLoginSignal.Dispatch(Core::Models::GetError(event), event.Unanswered);
  } else if (const auto* page = event.o.Get("require_registration").If<Qel::Remote::ApiObject>()) {
    RequireRegistrationSignal.Dispatch(Make<Models::SignupInfo>(*page));
  }
}

}  // namespace Account::Controllers
