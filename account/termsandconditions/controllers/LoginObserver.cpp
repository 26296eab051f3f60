/*
 * Holds up the end of a sign-in until the terms are settled. Begin keeps the hook's continuation
 * and asks for the status; End calls it, either at once when nothing is needed or after the server
 * has accepted the answer. A failed acceptance only shows the error, so the player can try again.
 */
#include "account/termsandconditions/controllers/LoginObserver.h"

#include <utility>

namespace TermsAndConditions::Controllers {

void LoginObserver::PostConstruct() {
  PostLogin->Add(lifetime, [this](std::function<void()> done) { Begin(std::move(done)); });
  listeners.Register(Controller->TermsStatusSignal, this, &LoginObserver::OnStatus)
      .Register(Controller->AcceptTermsSucceedSignal, this, &LoginObserver::End)
      .Register(Controller->AcceptTermsFailedSignal, Core::Models::ShowErrors(*Notifier));
}

void LoginObserver::Begin(std::function<void()> done) {
  onDone = std::move(done);
  listeners.AddAll();
  Controller->TermsStatus();
}

void LoginObserver::OnStatus(const std::shared_ptr<Models::Status>& status) {
  if (!status->NeedTerms()) return End();
  Switcher->To("TermsAndConditions", Value::Of(TermsAndConditionsPayload{status}));
}

void LoginObserver::End() {
  // The listeners go first, and the exchange empties onDone before the call, so a Begin from
  // within the continuation isn't undone here.
  listeners.RemoveAll();
  std::exchange(onDone, {})();
}

}  // namespace TermsAndConditions::Controllers
