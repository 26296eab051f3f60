/*
 * Declares what other screens use to show coming cups: countdowns until the next starts, and the
 * list of reminders. The summary controller holds starts that stand still between messages, next
 * to a countdown that its users set, and its countdown getters combine the two. The reminder
 * controller sends requests and exposes the list as the server last sent it.
 */
#pragma once

#include "core/controllers/RealtimeControllers.h"
#include "core/controllers/base/ApiController.h"
#include "framework/notifications/Notifier.h"
#include "tournament/BoxCountdownInfo.h"
#include "tournament/IEntry.h"
#include "tournament/cups/models/Summaries.h"

// The countdowns at home, and the reminders.
namespace Tournament::Controllers {

class CupsSummaryController : public Core::Controllers::Base::ApiController, public ICupsSummaryController {
 public:
  Models::SummaryInfo Summary;
  Models::BoxCountdownInfo CountdownInfo;

  void GetCupsSummary() override;
  // The number as the last message gave it, which doesn't run down. For the time that is left now,
  // use the countdown getters.
  int NextCupInSec() const override { return Summary.NextCupInSec(); }
  void SetCountdown(int seconds) override { CountdownInfo.SetCountdown(seconds); }
  int CountdownForLobby(const Core::Models::Config::CupsLobbyConfig& lobby) const override;
  int MinCountdownClassic() const override { return CountdownFor(classicMinStartLobbyName); }
  int MinCountdownEvolution() const override { return CountdownFor(evoMinStartLobbyName); }

 private:
  void PostConstruct() override;
  void OnSummary(const ServerEvent& event);
  std::string EarliestOf(const Core::Models::GameConfig::Cups& lobbies) const;
  int CountdownFor(const std::string& room) const;

  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
  // Chosen anew by OnSummary. Both are empty before the first summary.
  std::string classicMinStartLobbyName, evoMinStartLobbyName;
};

// The server keeps the list, and answers each of these requests with the whole of it, or with a refusal.
class CupsReminderController : public Core::Controllers::Base::ApiController {
 public:
  Models::CupsReminderSummary Info;

  void RequestSummary();
  void AddCupReminder(const std::string& cupUid);
  void RemoveCupReminder(const std::string& cupUid);
  bool HasReminderForCup(const std::string& cupUid) const;

 private:
  void PostConstruct() override;
  void OnRefusal(const ServerEvent& event);

  Injected<Qel::Notifications::INotifier> Notifier{this};
};

}  // namespace Tournament::Controllers
