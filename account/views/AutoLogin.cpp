#include "account/views/AutoLogin.h"

namespace Account::Views {

void AutoLoginMediator::Init(const Value&) {
  earlyListeners.Register(SessionController->LoginSignal, [this] { FailureObserver->Enable(); })
      .Register(LoginController->FailedLoginSignal, this, &AutoLoginMediator::OnFailure)
      .Register(LoginController->RequireRegistrationSignal, [this] {
        // Its page comes next. Who closes that would be signed in here again, and see it again.
        FailureObserver->Enable();
        Switcher->ReplaceCurrent("QelStart");
      });
}

void AutoLoginMediator::Activate() {
  if (StrategyController->IsConnecting() && SessionController->IsLoggedIn())
    return Switcher->To("QelConnect");
  StrategyController->FinishConnect();  // left over from a link that was never finished
  FailureObserver->Disable();
  AutoLoginFlow->TryAutoLogin([this] { View->Show(); }, [this] { ToStartScreen(); });
}

// A token that isn't accepted any more is nothing to bother the player with. That nobody answers he should know.
void AutoLoginMediator::OnFailure(const std::shared_ptr<Core::Models::Error>& error, bool unanswered) {
  if (unanswered) FailureObserver->Show(error, unanswered);
  ToStartScreen();
}

void AutoLoginMediator::ToStartScreen() {
  FailureObserver->Enable();
  Switcher->To("QelStart");
}

}  // namespace Account::Views
