#include "backend/commands/solo/MatchEvent.h"

#include "backend/GameServer.h"
#include "backend/commands/Achievements.h"
#include "backend/commands/Lineups.h"
#include "backend/commands/match/Classic.h"
#include "backend/commands/match/ClassicMessages.h"
#include "backend/commands/solo/Opponents.h"
#include "backend/rules/ClassicComputer.h"

// The match that is on offer for seven minutes of every ten.
namespace Backend {

namespace {

constexpr int SecondsApart = 600, SecondsOpen = 420;
// The player's fact that holds the number of the latest offer that he has taken.
constexpr const char* Tried = "match_event_tried";

// Everything about it follows from the clock, so a restart changes nothing.
struct Offer {
  explicit Offer(std::int64_t moment)
      : number(static_cast<int>(moment / SecondsApart)), age(static_cast<int>(moment % SecondsApart)) {}

  bool IsOpen() const { return age < SecondsOpen; }
  bool WasTriedBy(const Player& player) const { return player.Fact(Tried).If<int>() == number; }
  const Catalogue::Club& Club() const { return Catalogue::Clubs[number % Catalogue::Clubs.size()]; }
  Player Opponent(GameServer& server) const { return Solo::OpponentOf(server, Club(), Strength::Regular); }

  Goods Reward() const {
    const int meeting = number / static_cast<int>(Catalogue::Clubs.size());  // so that a club's cards vary
    const auto card = [&](CardFrame frame, int further = 0) {
      return Solo::PlayerOf(Club(), frame, meeting + further);
    };
    const int one = card(CardFrame::Paper), other = card(CardFrame::Paper, 1);
    const Goods rewards[] = {{.coins = 150, .cards = {card(CardFrame::Silver)}},
                             {.coins = 300},
                             {.cards = {one, one, other, other}}};
    Goods reward = rewards[number % std::size(rewards)];
    reward.key = "match_event/" + std::to_string(number);
    return reward;
  }

  int number, age;
};

ValueDictionary DescribeTeam(const Player& player, const Rules::Lineup& lineup) {
  ValueList slots;
  for (int slot = 0; slot < Rules::FieldSlots; ++slot)
    if (lineup.slots[slot] != Rules::NoCard)
      slots.Add(ValueDictionary{{"slot", slot}, {"back", ClassicMessages::Back()}});
  return {{"user", player.User()}, {"slots", slots}};
}

class MatchEvents {
 public:
  explicit MatchEvents(GameServer& server) : server(server) {
    server.On("MatchEvent.Get", [this](Call& call) { call.Answer(Show(call.player)); });
    // The answer can't carry an error, so a refusal follows in a message of its own.
    server.On("MatchEvent.Participate", [this](Call& call) {
      call.Answer();
      const auto refusal = call.server.Attempt([&] { Start(call.player); });
      if (!refusal) return;
      call.player.Push("Server.Message", {{"msg", refusal->In(call.player.Language())}});
      call.player.Push("MatchEvent.Get", Show(call.player));
    });
    server.events.On<Disconnected>([this](const Disconnected& event) { shown.erase(event.player.uid); });
  }

 private:
  ValueDictionary Show(const Player& player) {
    const Offer offer(server.timers.Now());
    shown[player.uid] = offer.number;
    ValueDictionary told{{"next_match_in_sec", SecondsApart - offer.age}};
    const auto own = offer.IsOpen() && !offer.WasTriedBy(player) ? PlayedLineup(player) : std::nullopt;
    if (!own) return told;
    // The same line-up that `StartClassicMatch` will choose.
    const Rules::Lineup other = Rules::Classic::LineupAgainst(*own, offer.Club().uid);
    told["match"] = ValueDictionary{{"opponent", DescribeTeam(offer.Opponent(server), other)},
                                    {"own", DescribeTeam(player, *own)},
                                    {"reward", Solo::DescribeReward(offer.Reward())},
                                    {"expires_in_sec", SecondsOpen - offer.age}};
    return told;
  }

  void Start(const Player& player) {
    const Offer offer(server.timers.Now());
    // The request doesn't say which offer it means. A player who still sees an earlier one must not meet another club
    // than shown.
    const auto seen = shown.find(player.uid);
    if (!offer.IsOpen() || (seen != shown.end() && seen->second != offer.number)) Refuse("solo.event_over");
    if (offer.WasTriedBy(player)) Refuse("solo.event_tried");
    StartClassicMatch({.players = {player, offer.Opponent(server)},
                       .occasion = Occasion::MatchEvent,
                       .onEnd =
                           [offer](const MatchResult& result) {
                             if (result.isPlayed) End(result.sides[0], offer);
                           },
                       .listener = server.lifetime.Watched()});
  }

  // Counts the try at the end of the match, so that a match that was lost with a server restart isn't one.
  static void End(const MatchSide& own, const Offer& offer) {
    own.player.SetFact(Tried, offer.number);
    // The value is called "club" because stored prizes call it so.
    const std::string opponent = offer.Opponent(own.player.Server()).Name();
    const ValueDictionary title = Phrase("solo.event_won", {{"club", opponent}});
    if (own.outcome == Outcome::Win && Award(own.player, offer.Reward(), title))
      own.player.Server().events.Tell(MatchEventWon{own.player});
  }

  GameServer& server;
  std::map<std::string, int> shown;  // the offer that each connected player was told about last
};

}  // namespace

int MatchEventsLeft(const Player& player, std::int64_t until) {
  const std::int64_t now = player.Server().timers.Now();
  if (until <= now) return 0;
  const Offer present(now), last(until - 1);
  return last.number - present.number + (present.IsOpen() && !present.WasTriedBy(player));
}

void AddMatchEvent(GameServer& server) { server.Feature<MatchEvents>(); }

}  // namespace Backend
