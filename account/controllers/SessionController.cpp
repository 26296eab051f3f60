#include "account/controllers/SessionController.h"

namespace Account::Controllers {

using namespace Message::Mobile;

void SessionController::PostConstruct() {
  ListenForAnswers(Session::AnyLogin, &SessionController::OnLogin);
  ListenForAnswers(Connect::Any, &SessionController::OnConnect);
  ListenForAnswers(Merge::Any, &SessionController::OnConnect);
  ListenForAnswer(Session::Disconnect, &SessionController::OnDisconnect);
  Listen(Qel::Remote::Message::Connection::SessionEnded, &SessionController::OnEnded);
}

void SessionController::OnLogin(const ServerEvent& event) {
  if (event.IsError()) {
    // A refusal leaves nothing half done. Who was signed in already stays so.
    if (!event.Unanswered && !IsLoggedIn()) Session->Clear();
    return;
  }
  if (event.o.Has("require_registration")) return;
  Session->Update(event.o);
  LoginSignal.Dispatch();
  PostLogin->Run(lifetime, [this] { LevelLoader->LoadDownload(); });
}

void SessionController::OnConnect(const ServerEvent& event) {
  if (!event.IsError()) Session->Update(event.o);
}

void SessionController::Logout() {
  Ask(Session::Disconnect, {{"device_unique_identifier", DeviceService->UniqueIdentifier()},
                            {"access_token", Session->access_token()}});
}

// The session has ended without the player's doing: the server has restarted, or he was signed out elsewhere. The first
// scene signs him in again or asks for his account. A player who hasn't signed in yet is in that scene already.
void SessionController::OnEnded() {
  if (!IsLoggedIn()) return;
  Session->Clear();
  LevelLoader->LoadSignin();
}

// Also when the server has refused or couldn't be reached: the player wants to be out.
void SessionController::OnDisconnect() {
  Session->Clear();
  PreLogout->Run(lifetime, [this] { LogoutSignal.Dispatch(); });
}

}  // namespace Account::Controllers
