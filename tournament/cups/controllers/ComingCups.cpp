/*
 * Turns the server's messages about coming cups into countdowns per lobby, and passes the player's
 * reminder requests on to the server. A summary refreshes the start times, then the soonest lobby
 * of the classic and of the evolution cups is picked, then listeners are told. Countdowns are
 * worked out on request from those starts and one shared running countdown.
 */
#include "tournament/cups/controllers/ComingCups.h"

#include "core/models/Error.h"
#include "tournament/cups/Message.h"

namespace Tournament::Controllers {

namespace Reminder = Message::Cups::Reminder;
constexpr int NoCupStart = Models::SummaryInfo::NoCupStart;

void CupsSummaryController::PostConstruct() {
  Listen(Message::Cups::Summary, &CupsSummaryController::OnSummary);
  CountdownInfo.ChangeSignal.AddListener(lifetime, CountdownChangeSignal);
}

void CupsSummaryController::GetCupsSummary() { Api->Send(Message::Cups::Summary, {}); }

void CupsSummaryController::OnSummary(const ServerEvent& event) {
  Summary.Update(event.o);
  // EarliestOf reads Summary, so the update has to come first. The signal comes last, or listeners
  // would still get countdowns for the previous choice.
  classicMinStartLobbyName = EarliestOf(GameConfigController->Config().CupsForClassic());
  evoMinStartLobbyName = EarliestOf(GameConfigController->Config().CupsForEvolution());
  SummaryChangeSignal.Dispatch();
}

// If there is only one lobby, it counts even when it is closed.
std::string CupsSummaryController::EarliestOf(const Core::Models::GameConfig::Cups& lobbies) const {
  if (lobbies.Count() == 1) return lobbies[0]->room_name();
  std::string earliest;
  int soonest = NoCupStart;
  for (const auto& lobby : lobbies) {
    const int start = Summary.NextCupInSecForLobbyName(lobby->room_name());
    // Without the NoCupStart test, -1 would beat every real start. Among playable lobbies with
    // 300, -1 and 120 the third wins, and on a tie the earlier entry stays. If none qualifies, the
    // name stays empty and CountdownFor returns NoCupStart.
    if (!lobby->can_play() || start == NoCupStart || (soonest != NoCupStart && start >= soonest)) continue;
    earliest = lobby->room_name();
    soonest = start;
  }
  return earliest;
}

int CupsSummaryController::CountdownForLobby(const Core::Models::Config::CupsLobbyConfig& lobby) const {
  return CountdownFor(lobby.room_name());
}

int CupsSummaryController::CountdownFor(const std::string& room) const {
  const int start = room.empty() ? NoCupStart : Summary.NextCupInSecForLobbyName(room);
  // Takes the shared countdown to run towards the earliest start of all, and adds this lobby's
  // distance from it. With a start of 300, an earliest of 120 and 100 seconds left, that is 300 -
  // 120 + 100 = 280.
  return start == NoCupStart ? NoCupStart : start - Summary.NextCupInSec() + CountdownInfo.Countdown();
}

void CupsReminderController::PostConstruct() {
  ListenForAnswer(Reminder::Summary, Info);
  for (const char* change : {Reminder::Add, Reminder::Remove})
    ListenForAnswer(change, &CupsReminderController::OnRefusal);
}

void CupsReminderController::RequestSummary() { Ask(Reminder::Summary); }
void CupsReminderController::AddCupReminder(const std::string& cupUid) {
  Ask(Reminder::Add, {{"cup_uid", cupUid}});
}
void CupsReminderController::RemoveCupReminder(const std::string& cupUid) {
  Ask(Reminder::Remove, {{"cup_uid", cupUid}});
}

bool CupsReminderController::HasReminderForCup(const std::string& cupUid) const {
  return std::ranges::any_of(Info.cups(), [&](const auto& cup) { return cup->uid() == cupUid; });
}

// The screens have shown the change since the request. This makes them render the unchanged list again.
void CupsReminderController::OnRefusal(const ServerEvent& event) {
  if (Core::Models::ShowError(*Notifier, event)) Info.NotifyChange("cups");
}

}  // namespace Tournament::Controllers
