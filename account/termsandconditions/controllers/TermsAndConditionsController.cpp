#include "account/termsandconditions/controllers/TermsAndConditionsController.h"

namespace TermsAndConditions::Controllers {

using Qel::Remote::ServerEvent;

void TermsTeller::AcceptTerms(const Models::Acceptance& acceptance) {
  Qel::Remote::ApiObject data = ClientInfo();
  if (acceptance.CorvanGuest) data["corvan_guest"] = *acceptance.CorvanGuest ? "1" : "0";
  Api->Send(Accept, data);
}

void TermsAndConditionsController::PostConstruct() {
  Api->dispatcher.AddSubscriber(lifetime, TermsTeller::Status, [this](const ServerEvent& event) {
    Suspender->Finish(this);
    TermsStatusSignal.Dispatch(Make<Models::Status>(event.o));
  });
  Api->dispatcher.AddSubscriber(lifetime, TermsTeller::Accept,
                                [this](const ServerEvent& event) { OnAccept(event); });
}

void TermsAndConditionsController::TermsStatus() {
  Suspender->Delay(this, false);
  Teller->TermsStatus();
}

void TermsAndConditionsController::AcceptTerms(const Models::Acceptance& acceptance) {
  Suspender->Delay(this, false);
  Teller->AcceptTerms(acceptance);
}

void TermsAndConditionsController::OnAccept(const ServerEvent& event) {
  Suspender->Finish(this);
  if (const auto error = Core::Models::GetError(event)) return AcceptTermsFailedSignal.Dispatch(error);
  AcceptTermsSucceedSignal.Dispatch();
}

}  // namespace TermsAndConditions::Controllers
