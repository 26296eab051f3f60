/*
 * Keeps the state of the home tour in one stored fact: while it is absent the tour is still due,
 * and its value tells a completed tour from a skipped one.
 */
#include "backend/commands/Onboarding.h"

#include "backend/GameServer.h"

namespace Backend {

namespace {

constexpr const char *Summary = "Onboarding.Summary", *HomeTour = "main_menu";
constexpr const char* EndOfTour = "tour";  // the fact: "completed" or "skipped"

ValueDictionary SummaryOf(const Player& player) {
  const ValueDictionary tour{{"uid", HomeTour},
                             {"force", !IsPastTour(player)},
                             {"completed", player.Fact(EndOfTour) == Value("completed")}};
  return {{"onboardings", ValueList{tour}}};
}

// The client doesn't ask for the summary again, and keeps its header inert until it gets one.
void EndTour(Call& call, const char* how) {
  // Evaluated before the fact is set, because afterwards the tour counts as past. A repeated
  // request, or one for another uid, therefore changes nothing and tells no event, but still gets
  // the summary.
  const bool ends = call.Text("uid") == HomeTour && !IsPastTour(call.player);
  if (ends) call.player.SetFact(EndOfTour, how);
  call.player.Push(Summary, SummaryOf(call.player));
  call.Answer();
  if (ends) call.server.events.Tell(TourEnded{call.player});
}

}  // namespace

bool IsPastTour(const Player& player) {
  return !player.Server().eventful || player.Computer() || player.Fact(EndOfTour) != Value();
}

void AddOnboarding(GameServer& server) {
  server.On(Summary, [](Call& call) { call.Answer(SummaryOf(call.player)); });
  server.On("Onboarding.Complete", [](Call& call) { EndTour(call, "completed"); });
  server.On("Onboarding.Skip", [](Call& call) { EndTour(call, "skipped"); });
}

}  // namespace Backend
