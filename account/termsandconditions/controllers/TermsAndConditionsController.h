#pragma once

#include "account/termsandconditions/models/Terms.h"
#include "base/signals/Signal.h"
#include "core/controllers/tellers/TellerWithClientInfo.h"
#include "core/models/Error.h"
#include "framework/remote/IActionApi.h"
#include "framework/suspending/ISuspender.h"

namespace TermsAndConditions::Controllers {

// Asks the web server what is to be accepted, and tells it when that has happened. A failed question reads as "nothing
// is missing": it must not keep anybody from playing.
class ITermsAndConditionsController {
 public:
  virtual ~ITermsAndConditionsController() = default;
  Signal<std::shared_ptr<Models::Status>> TermsStatusSignal;
  Signal<std::shared_ptr<Core::Models::Error>> AcceptTermsFailedSignal;
  Signal<> AcceptTermsSucceedSignal;
  virtual void TermsStatus() = 0;
  virtual void AcceptTerms(const Models::Acceptance& acceptance) = 0;
};

class TermsTeller : public Core::Controllers::Tellers::TellerWithClientInfo {
 public:
  static constexpr const char *Status = "terms/status", *Accept = "terms/accept";
  void TermsStatus() { Api->Send(Status, {}); }
  void AcceptTerms(const Models::Acceptance& acceptance);

 private:
  Injected<Qel::Remote::IActionApi> Api{this};
};

class TermsAndConditionsController : public Service, public ITermsAndConditionsController {
 public:
  void TermsStatus() override;
  void AcceptTerms(const Models::Acceptance& acceptance) override;

 private:
  void PostConstruct() override;
  void OnAccept(const Qel::Remote::ServerEvent& event);

  Injected<Qel::Remote::IActionApi> Api{this};
  Injected<Qel::Suspending::ISuspender> Suspender{this};
  Injected<TermsTeller> Teller{this};
};

}  // namespace TermsAndConditions::Controllers
