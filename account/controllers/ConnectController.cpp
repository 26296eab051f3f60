#include "account/controllers/ConnectController.h"

namespace Account::Controllers {

using Qel::Remote::ApiObject;

void ConnectController::PostConstruct() {
  Connects->Activate(this, &ConnectController::OnReply);
  Merges->Activate(this, &ConnectController::OnReply);
}

IConnectTeller& ConnectController::Wait() {
  Suspender->Delay(this, false);
  return *Teller;
}

void ConnectController::OnReply(const Qel::Remote::ServerEvent& event) {
  Suspender->Finish(this);
  if (event.IsError()) return FailureSignal.Dispatch(Core::Models::GetError(event));
  if (const auto* page = event.o.Get("require_registration").If<ApiObject>())
    return RequireRegistrationSignal.Dispatch(Make<Models::SignupInfo>(*page));
  if (const auto* merge = event.o.Get("require_merge").If<ApiObject>())
    return RequireMergeSignal.Dispatch(Make<Models::MergeInfo>(*merge));
  SuccessSignal.Dispatch();
  PostLogin->Run(lifetime, [this] { LevelLoader->LoadDownload(); });
}

}  // namespace Account::Controllers
