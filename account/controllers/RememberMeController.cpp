#include "account/controllers/RememberMeController.h"

#include "account/Message.h"
#include "engine/device/Credentials.h"
#include "engine/runtime/Runtime.h"

namespace Account::Controllers {

using namespace Message::Mobile;
using Qel::ModelPersistence::ModelPersistence;
using Qel::Remote::ServerEvent;

RememberMeController::RememberMeController()
    : persistence(Runtime::Current().System<Credentials>(), remember, "RememberMe", "singleton",
                  {{"access_token", ModelPersistence::DumpType::String}}) {}

void RememberMeController::PostConstruct() {
  persistence.Load();
  Logins->Activate(this, &RememberMeController::OnLogin);
  Merges->Activate(this, &RememberMeController::OnMerge);
  Api->dispatcher.AddSubscriber(lifetime, "boot", this, &RememberMeController::OnBoot);
  Api->dispatcher.AddSubscriber(lifetime, Session::Disconnect, this, &RememberMeController::DisableAutoLogin);
}

void RememberMeController::DisableAutoLogin() {
  remember.Clear();
  persistence.Delete();
}

void RememberMeController::OnLogin(const ServerEvent& event) {
  if (!event.IsError()) return Keep(event.o);
  if (!event.Unanswered) DisableAutoLogin();
}

void RememberMeController::OnMerge(const ServerEvent& event) {
  if (!event.IsError()) Keep(event.o);
}

void RememberMeController::OnBoot(const ServerEvent& event) {
  if (const auto* session = event.o.Get("session").If<Qel::Remote::ApiObject>()) Keep(*session);
}

void RememberMeController::Keep(const Qel::Remote::ApiObject& reply) {
  const auto* token = reply.Get("access_token").If<std::string>();
  if (!token) return;
  remember.Set("access_token", *token);
  persistence.Save();
}

}  // namespace Account::Controllers
