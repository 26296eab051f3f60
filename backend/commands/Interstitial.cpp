#include "backend/GameServer.h"
#include "backend/club/MatchPay.h"
#include "backend/club/Popups.h"
#include "backend/commands/Onboarding.h"

namespace Backend {

namespace {

constexpr int MatchesBetween = 3;
constexpr const char *Matches = "interstitial/matches", *IsDue = "interstitial/due",
                     *LatestWeek = "interstitial/week";

void Count(const MatchEnded& event) {
  const Player& player = event.own.player;
  if (!player.Server().eventful || !player.IsGuest()) return;
  const int matches = player.Fact(Matches).If<int>().value_or(0) + 1;
  player.SetFact(Matches, matches);
  // After his last match of a cup he is free, but still returns to the cup's screen.
  const bool isDue = matches >= MatchesBetween && event.match.occasion != Occasion::Cup;
  player.SetFact(IsDue, isDue ? Value(true) : Value());
}

// The client asks when the player has left a match's result. A reminder that can't be shown now, or would collide with
// a waiting popup, comes after a later match.
void Answer(Call& call) {
  const Player& player = call.player;
  player.Server().players.LeaveResult(player);
  const Value week = player.Server().timers.Today().Week();
  if (player.Fact(IsDue).IsNull() || player.Fact(LatestWeek) == week || !player.IsGuest() ||
      !HasHadQuiet(player, 0) || !IsPastTour(player))
    return call.Answer();
  player.SetFact(Matches, {});
  player.SetFact(IsDue, {});
  player.SetFact(LatestWeek, week);
  NotePopup(player);
  call.Answer({{"show", "connect_account"}});
}

}  // namespace

// Reminds a guest once a week that he has no account. Home always shows it.
void AddInterstitial(GameServer& server) {
  server.events.On<MatchEnded>(Count);
  server.On("Me.Interstitial", Answer);
}

}  // namespace Backend
