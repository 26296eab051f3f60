#include "backend/GameServer.h"
#include "backend/club/MatchPay.h"
#include "backend/club/Popups.h"
#include "backend/commands/Achievements.h"
#include "backend/commands/Onboarding.h"
#include "backend/commands/missions/Missions.h"
#include "backend/commands/shop/Shop.h"
#include "backend/commands/solo/MatchEvent.h"

// One challenge from Monday to Saturday, the same for everybody.
namespace Backend {

namespace {

// `shown` is the number of steps that his latest popup had; NULL while the challenge is new to him.
constexpr const char* Tables = R"(
  CREATE TABLE weekly_challenges (
    player TEXT REFERENCES players ON DELETE CASCADE,
    week INTEGER,
    cards TEXT NOT NULL,
    steps INTEGER NOT NULL DEFAULT 0,
    shown INTEGER,
    PRIMARY KEY (player, week)) STRICT;
)";

constexpr int Days = 6;
constexpr std::string_view UnlockCards = "unlock_cards", MatchEvents = "match_events",
                           WinAi = "win_matches_ai", Win1vs1 = "win_matches_1vs1",
                           Friends = "challenge_friends", Levels = "ascend_levels";

struct Challenge {
  std::string_view type;
  std::optional<Mode> mode;
  int steps;
};
// Both lists take turns by week, so a further entry exchanges what the running week has, and all others. A challenge has
// five steps at most, because its popup and its box at home have five marks.
constexpr Challenge Challenges[] = {
    {UnlockCards, {}, 5},         {WinAi, Mode::Classic, 5},      {Win1vs1, Mode::HeadToHead, 3},
    {Levels, Mode::Classic, 2},   {Friends, Mode::HeadToHead, 2}, {MatchEvents, Mode::Classic, 3},
    {WinAi, Mode::HeadToHead, 5}, {Win1vs1, Mode::Classic, 3},    {Win1vs1, Mode::HeadToHead, 3},
    {Friends, Mode::Classic, 2},
};
constexpr struct Prize {
  int coins, cards;
} Prizes[] = {{300, 0}, {0, 2}, {150, 1}};

// A player's progress in the current challenge.
class Attempt {
 public:
  static std::optional<Attempt> Of(const Player& player) {
    const Day today = player.Server().timers.Today();
    if (today.Weekday() >= Days || player.Computer()) return {};
    return Attempt(player, today.Monday());
  }

  ValueDictionary Description() const {
    const int steps = Row().Int("steps"), missing = challenge.steps - steps;
    const std::int64_t end = (monday + Days).Begins();
    return {{"title", Text("title")},
            {"description", Text(challenge.mode ? NameOf(*challenge.mode) : "description")},
            {"type", challenge.type},
            {"relevant_for", challenge.mode ? NameOf(*challenge.mode) : "generic"},
            {"seconds_left", static_cast<int>(end - server.timers.Now())},
            {"can_be_fulfilled", ChancesLeft(end) >= missing},
            {"fulfilled", missing == 0},
            {"objectives", ValueDictionary{{"total", challenge.steps}, {"fulfilled", steps}}},
            {"reward", RewardOf(prize.coins, Cards())}};
  }

  std::optional<Mode> ModeOfMatchesWithFriends() const {
    const bool isAsked = challenge.type == Friends && Row().Int("steps") < challenge.steps;
    return isAsked ? challenge.mode : std::nullopt;
  }

  // Counts what he has done, if that is what the challenge asks for. Its popup waits for the end of the transaction, so
  // that a pack of new cards opens only one, and shows its cards before the prize that they have earned.
  void Step(std::string_view type, std::optional<Mode> mode) const {
    if (type != challenge.type || mode != challenge.mode) return;
    if (server.database.Change(
            "UPDATE weekly_challenges SET steps = steps + 1 WHERE player = ? AND week = ? AND steps < ?",
            {player.uid, monday.Week(), challenge.steps}))
      server.database.BeforeCommit(
          [*this] { Row().Int("steps") < challenge.steps ? ShowIfChanged() : GivePrize(); });
  }

  // If another popup is in the way, this one waits until he comes home, and then shows his progress at that time.
  void ShowIfChanged() const {
    const int quiet = Row().Int("steps") > 0 ? BetweenPopups : BetweenNotices;
    if (!IsPastTour(player) || !HasHadQuiet(player, quiet)) return;
    if (NoteShown()) player.Post("WeeklyChallenge.Show", Description());
  }

 private:
  void GivePrize() const {
    NoteShown();  // the prize has a popup of its own
    Achieve(player, {.key = "weekly/" + monday.Text(),
                     .type = "card_challenge",
                     .args = {Phrase("missions.weekly." + std::string(challenge.type) + ".title")},
                     .coins = prize.coins,
                     .cards = Cards()});
  }
  int ChancesLeft(std::int64_t end) const {
    if (challenge.type == MatchEvents) return MatchEventsLeft(player, end);
    return challenge.steps;
  }
  // False if he has seen the present number of steps.
  bool NoteShown() const {
    return server.database.Change(
        "UPDATE weekly_challenges SET shown = steps WHERE player = ? AND week = ? AND shown IS NOT steps",
        {player.uid, monday.Week()});
  }

  Attempt(const Player& player, Day monday)
      : player(player),
        server(player.Server()),
        monday(monday),
        challenge(Challenges[monday.Week() % std::size(Challenges)]),
        prize(Prizes[monday.Week() % std::size(Prizes)]) {
    if (Find()) return;
    ValueList cards;
    while (cards.Count() < prize.cards) cards.Add(DrawCard(server.random, CardFrame::Gold).id());
    server.database.Run("INSERT INTO weekly_challenges (player, week, cards) VALUES (?, ?, ?)",
                        {player.uid, monday.Week(), cards});
  }

  std::optional<Database::Row> Find() const {
    return server.database.First("SELECT * FROM weekly_challenges WHERE player = ? AND week = ?",
                                 {player.uid, monday.Week()});
  }
  Database::Row Row() const { return Find().value(); }
  std::vector<int> Cards() const { return Row().Array<int>("cards"); }
  std::string Text(std::string_view name) const {
    return player.Text("missions.weekly." + std::string(challenge.type) + "." + std::string(name),
                       {{"total", challenge.steps}});
  }

  const Player player;
  GameServer& server;
  const Day monday;
  const Challenge& challenge;
  const Prize& prize;
};

void Count(const Player& player, std::string_view type, std::optional<Mode> mode = {}) {
  if (const auto attempt = Attempt::Of(player)) attempt->Step(type, mode);
}

void ShowIfChanged(const Player& player) {
  if (const auto attempt = Attempt::Of(player)) attempt->ShowIfChanged();
}

void OnMatchEnded(const MatchEnded& event) {
  const auto& [player, outcome, goals, gaveUp] = event.own;
  const Occasion occasion = event.match.occasion;
  if (gaveUp) return;
  if (occasion == Occasion::Challenge) Count(player, Friends, event.match.mode);
  if (outcome != Outcome::Win) return;
  if (occasion == Occasion::ChosenComputer || occasion == Occasion::OnlyComputer)
    Count(player, WinAi, event.match.mode);
  if (occasion == Occasion::Lobby) Count(player, Win1vs1, event.match.mode);
}

}  // namespace

std::optional<Mode> ModeOfMatchesWithFriends(const Player& player) {
  const auto attempt = Attempt::Of(player);
  return attempt ? attempt->ModeOfMatchesWithFriends() : std::nullopt;
}

void AddWeeklyChallenge(GameServer& server) {
  server.database.Tables("weekly_challenge", {Tables});
  server.On("WeeklyChallenge.State", [](Call& call) {
    const auto attempt = Attempt::Of(call.player);
    call.Answer(attempt ? ValueDictionary{{"running", attempt->Description()}} : ValueDictionary());
  });
  if (!server.eventful) return;

  server.events.On<MatchEnded>(OnMatchEnded);
  server.events.On<MatchEventWon>(
      [](const MatchEventWon& event) { Count(event.player, MatchEvents, Mode::Classic); });
  server.events.On<LevelReached>([](const LevelReached& event) { Count(event.player, Levels, event.mode); });
  server.events.On<CardGained>([](const CardGained& event) { Count(event.player, UnlockCards); });
  server.events.On<CameHome>([](const CameHome& event) { ShowIfChanged(event.player); });
  server.timers.EachDay("weekly_challenge", [&server](Day) {
    for (const Player& player : server.players.Connected()) ShowIfChanged(player);
  });
}

}  // namespace Backend
