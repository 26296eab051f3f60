#pragma once

#include "account/termsandconditions/models/Terms.h"
#include "base/signals/Signal.h"
#include "core/controllers/base/ApiController.h"
#include "core/controllers/tellers/TellerWithClientInfo.h"
#include "core/models/Error.h"

namespace TermsAndConditions::Controllers {

// Asks the web server what the player has to accept, and tells it when he has. A failed question reads as "nothing is
// missing": it must not keep anybody from playing.
class ITermsAndConditionsController {
 public:
  virtual ~ITermsAndConditionsController() = default;
  Signal<std::shared_ptr<Models::Status>> TermsStatusSignal;
  Signal<std::shared_ptr<Core::Models::Error>> AcceptTermsFailedSignal;
  Signal<> AcceptTermsSucceedSignal;
  virtual void TermsStatus() = 0;
  virtual void AcceptTerms(const Models::Acceptance& acceptance) = 0;
};

class TermsAndConditionsController : public Core::Controllers::Base::ActionController,
                                     public ITermsAndConditionsController {
 public:
  void TermsStatus() override { Ask(Status); }
  void AcceptTerms(const Models::Acceptance& acceptance) override;

 private:
  static constexpr const char *Status = "terms/status", *Accept = "terms/accept";
  void PostConstruct() override;
  void OnStatus(const ServerEvent& event);
  void OnAccept(const ServerEvent& event);

  Injected<Core::Controllers::Tellers::TellerWithClientInfo> Client{this};
};

}  // namespace TermsAndConditions::Controllers
