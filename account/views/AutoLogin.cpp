#include "account/views/AutoLogin.h"

namespace Account::Views {

void AutoLoginMediator::Init(const Value&) {
  earlyListeners.Register(SessionController->LoginSignal, [this] { FailureObserver->Enable(); })
      .Register(LoginController->FailedLoginSignal, this, &AutoLoginMediator::OnFailure)
      .Register(LoginController->RequireRegistrationSignal, [this] {
        // The page to complete the registration comes next. Without this, closing it would lead back to this sign-in
        // and then to the page again.
        FailureObserver->Enable();
        Switcher->ReplaceCurrent("QelStart");
      });
}

void AutoLoginMediator::Activate() {
  if (StrategyController->IsConnecting() && SessionController->IsLoggedIn())
    return Switcher->To("QelConnect");
  StrategyController->FinishConnect();  // left over from a link that was never finished
  FailureObserver->Disable();
  AutoLoginFlow->TryAutoLogin({lifetime, [this] { View->Show(); }}, {lifetime, [this] { ToStartScreen(); }});
}

// The player needn't know that a token has expired, but he should know that the server doesn't answer. His token is
// still good then, and on the start screen one press could replace it with a new player's.
void AutoLoginMediator::OnFailure(const std::shared_ptr<Core::Models::Error>& error, bool unanswered) {
  if (!unanswered) return ToStartScreen();
  Core::Models::ShowError(*Notifier, error, {lifetime, [this] { Activate(); }});
}

void AutoLoginMediator::ToStartScreen() {
  FailureObserver->Enable();
  Switcher->To("QelStart");
}

}  // namespace Account::Views
