/*
 * Keeps the access token for the next automatic sign-in, in memory and in the device's
 * credentials. Replies to sign-ins and merges and the boot message renew it; a refused sign-in or
 * a disconnect deletes it.
 */
#include "account/controllers/RememberMeController.h"

#include "engine/device/Credentials.h"
#include "engine/runtime/Runtime.h"

namespace Account::Controllers {

using namespace Message::Mobile;
using Qel::ModelPersistence::ModelPersistence;

RememberMeController::RememberMeController()
    : persistence(Runtime::Current().System<Credentials>(), remember, "RememberMe", "singleton",
                  {{"access_token", ModelPersistence::DumpType::String}}) {}

void RememberMeController::PostConstruct() {
  persistence.Load();
  ListenForAnswers(Session::AnyLogin, &RememberMeController::OnLogin);
  ListenForAnswers(Merge::Any, &RememberMeController::OnMerge);
  Listen("boot", &RememberMeController::OnBoot);
  Listen(Session::Disconnect, &RememberMeController::DisableAutoLogin);
}

void RememberMeController::DisableAutoLogin() {
  remember.Clear();
  persistence.Delete();
}

void RememberMeController::OnLogin(const ServerEvent& event) {
  if (!event.IsError()) return Keep(event.o);
  // An unanswered request says nothing about the token, so going offline doesn't cost the player
  // his automatic sign-in.
  if (!event.Unanswered) DisableAutoLogin();
}

void RememberMeController::OnMerge(const ServerEvent& event) {
  // A failed merge leaves the guest signed in, so his token stays.
  if (!event.IsError()) Keep(event.o);
}

void RememberMeController::OnBoot(const ServerEvent& event) {
  if (const auto* session = event.o.Get("session").If<ApiObject>()) Keep(*session);
}

void RememberMeController::Keep(const ApiObject& reply) {
  const auto* token = reply.Get("access_token").If<std::string>();
  // A reply without a token, such as one that requires registration, leaves the stored one alone.
  if (!token) return;
  remember.Set("access_token", *token);
  persistence.Save();
}

}  // namespace Account::Controllers
