/*
 * Asks the server for computer opponents and for a match against one of them. Answers come back as
 * events: the list of opponents replaces the published collection, while the answer to a match
 * request is looked at only for its error.
 */
#include "headtohead/lobbies/controllers/CreateAIMatchController.h"

#include "core/controllers/base/ListController.h"
#include "core/models/Error.h"
#include "headtohead/lobbies/Message.h"

namespace Lobbies::Controllers {

namespace Pre = Message::Match::Pre;

void CreateAIMatchController::PostConstruct() {
  ListenForAnswer(Pre::AvailableAis, &CreateAIMatchController::OnAvailableAIs);
  ListenForAnswer(Pre::CreateVsAi, &CreateAIMatchController::OnCreated);
}

void CreateAIMatchController::RequestAvailableAIs(const std::string& gameType) {
  Ask(Pre::AvailableAis, {{"game_type", gameType}});
}

void CreateAIMatchController::CreateAIMatch(const std::string& gameType, const std::string& aiUid) {
  Ask(Pre::CreateVsAi, {{"game_type", gameType}, {"ai_uid", aiUid}});
}

void CreateAIMatchController::OnAvailableAIs(const ServerEvent& event) {
  // An answer without a collection under "ais" leaves the earlier opponents in place instead of
  // emptying the list.
  if (const auto* ais = event.o.Get("ais").If<Qel::Remote::ApiCollection>())
    AvailableAIs.Reset(Core::Controllers::Base::MakeAll<Models::AI>(ais));
}

void CreateAIMatchController::OnCreated(const ServerEvent& event) {
  Core::Models::ShowError(*Notifier, Core::Models::GetError(event));
}

}  // namespace Lobbies::Controllers
