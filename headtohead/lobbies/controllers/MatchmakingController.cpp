/*
 * Turns the server's matchmaking messages into states of a machine that the lobby's panels follow.
 * Request, Abort and Confirm merely ask; the state changes when a State message comes in and
 * FindState picks the state for it. MaySearch is a separate check that a caller makes before it
 * asks for a search.
 */
#include "headtohead/lobbies/controllers/MatchmakingController.h"

#include "headtohead/lobbies/Message.h"

namespace Lobbies::Controllers {

namespace Matchmaking = Message::Lobby::Matchmaking;

MatchmakingMachine::MatchmakingMachine() {
  AddState(NotParticipating);
  AddState(SearchingMatch);
  AddState(MatchFound);
  SetCurrent(NotParticipating);
}

// `Info` is updated before the state is returned, so whoever reacts to the transition already
// reads the new data. If both keys were present, the search would win.
Qel::States::StatePtr MatchmakingMachine::FindState(const ApiObject& message) {
  const auto* participation = message.Get("participation").If<ApiObject>();
  if (!participation) return NotParticipating;
  if (const auto* searching = participation->Get("searching_match").If<ApiObject>()) {
    SearchingMatch->Info.Update(*searching);
    return SearchingMatch;
  }
  if (const auto* found = participation->Get("match_found").If<ApiObject>()) {
    MatchFound->Info.Update(*found);
    return MatchFound;
  }
  return NotParticipating;
}

void MatchmakingController::PostConstruct() {
  Listen(Matchmaking::State, &MatchmakingController::OnState);
  for (const char* request : {Matchmaking::Request, Matchmaking::Abort, Matchmaking::ConfirmMatch})
    ListenForAnswer(request);
}

void MatchmakingController::Request() { Ask(Matchmaking::Request); }
void MatchmakingController::Abort() { Ask(Matchmaking::Abort); }
void MatchmakingController::Confirm() { Ask(Matchmaking::ConfirmMatch); }

void MatchmakingController::OnState(const ServerEvent& event) {
  // An error has no participation, so FindState would take it for the end of the search.
  if (event.IsError()) return;
  States.To(States.FindState(event.o));
  // A message without a period leaves the last known one standing.
  if (const auto* period = event.o.Get("period").If<ApiObject>()) Period.Update(*period);
}

bool MaySearch(Core::Controllers::IGameConfigController& config, Qel::Notifications::INotifier& notifier) {
  const auto matchmaking = config.Config().matchmaking();
  if (matchmaking->can_play()) return true;
  // With an empty reason the search is refused without a word.
  if (const std::string reason = matchmaking->cant_play_reason(); !reason.empty()) notifier.ShowError(reason);
  return false;
}

}  // namespace Lobbies::Controllers
