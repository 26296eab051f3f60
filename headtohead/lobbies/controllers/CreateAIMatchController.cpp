#include "headtohead/lobbies/controllers/CreateAIMatchController.h"

#include "headtohead/lobbies/Message.h"

namespace Lobbies::Controllers {

using Qel::Remote::ApiCollection;
using Qel::Remote::ServerEvent;
namespace Pre = Message::Match::Pre;

void CreateAIMatchTeller::PostConstruct() {
  Api->dispatcher.AddSubscriber(lifetime, Pre::AvailableAis, [this](const ServerEvent& event) {
    AvailableAIsSignal.Dispatch(event.o.Get("ais").If<ApiCollection>());
  });
  Api->dispatcher.AddSubscriber(lifetime, Pre::CreateVsAi, [this](const ServerEvent& event) {
    CreateMatchSignal.Dispatch(Core::Models::GetError(event));
  });
}

void CreateAIMatchTeller::RequestAvailableAIs(const std::string& gameType) {
  Api->Send(Pre::AvailableAis, {{"game_type", gameType}});
}

void CreateAIMatchTeller::CreateAIMatch(const std::string& gameType, const std::string& aiUid) {
  Api->Send(Pre::CreateVsAi, {{"game_type", gameType}, {"ai_uid", aiUid}});
}

void CreateAIMatchController::PostConstruct() {
  Teller->AvailableAIsSignal.AddListener(lifetime, this, &CreateAIMatchController::OnAvailableAIs);
  Teller->CreateMatchSignal.AddListener(lifetime, this, &CreateAIMatchController::OnCreated);
}

void CreateAIMatchController::RequestAvailableAIs(const std::string& gameType) {
  Suspender->Delay(this, false);
  Teller->RequestAvailableAIs(gameType);
}

void CreateAIMatchController::CreateAIMatch(const std::string& gameType, const std::string& aiUid) {
  Suspender->Delay(this, false);
  Teller->CreateAIMatch(gameType, aiUid);
}

void CreateAIMatchController::OnAvailableAIs(const ApiCollection* ais) {
  Suspender->Finish(this);
  if (!ais) return;
  List<std::shared_ptr<Models::AI>> models;
  for (const Value& ai : *ais) models.Add(Make<Models::AI>(ai.As<Qel::Remote::ApiObject>()));
  AvailableAIs.Reset(std::move(models));
}

void CreateAIMatchController::OnCreated(const std::shared_ptr<Core::Models::Error>& error) {
  Suspender->Finish(this);
  Core::Models::ShowError(*Notifier, error);
}

}  // namespace Lobbies::Controllers
