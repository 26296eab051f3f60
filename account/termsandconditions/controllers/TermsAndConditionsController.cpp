/*
 * Turns the server's answers to the two terms questions into signals. A status answer becomes a
 * model, while an accept answer is split into failure, with its error, and success.
 */
#include "account/termsandconditions/controllers/TermsAndConditionsController.h"

namespace TermsAndConditions::Controllers {

void TermsAndConditionsController::PostConstruct() {
  ListenForAnswer(Status, &TermsAndConditionsController::OnStatus);
  ListenForAnswer(Accept, &TermsAndConditionsController::OnAccept);
}

void TermsAndConditionsController::AcceptTerms(const Models::Acceptance& acceptance) {
  ApiObject request;
  // True is sent as "1" and false as "0". An empty optional leaves the key out, which keeps "not
  // asked" apart from "declined".
  if (acceptance.CorvanGuest) request["corvan_guest"] = *acceptance.CorvanGuest ? "1" : "0";
  Ask(Accept, Client->ClientInfo(request));
}

void TermsAndConditionsController::OnStatus(const ServerEvent& event) {
  TermsStatusSignal.Dispatch(Make<Models::Status>(event.o));
}

void TermsAndConditionsController::OnAccept(const ServerEvent& event) {
  if (const auto error = Core::Models::GetError(event)) return AcceptTermsFailedSignal.Dispatch(error);
  AcceptTermsSucceedSignal.Dispatch();
}

}  // namespace TermsAndConditions::Controllers
