#include <algorithm>

#include "backend/GameServer.h"
#include "backend/club/Popups.h"
#include "backend/commands/Onboarding.h"
#include "backend/commands/friends/Friends.h"
#include "backend/commands/lobbies/PreMatch.h"
#include "backend/commands/missions/Missions.h"

namespace Backend {

namespace {

constexpr char CreateMessage[] = "Match.Pre.Challenge.Create", ListMessage[] = "Match.Pre.Challenge.List";
constexpr std::array<std::string_view, 3> OfferedKinds{"unlimited", "head_to_head", "pick_from_random"};
constexpr double ComputersWaitSeconds = 60;
constexpr int MostComputersADay = 2;

struct Challenge {
  std::string uid, kind;
  Player challenger, challengee;
  bool isListed = true, toldOfMatch = false;
  bool IsListedFor(const Player& player) const { return isListed && player == challengee; }
};

// The open challenges. Each lasts as long as its waiting room.
class Challenges {
 public:
  explicit Challenges(GameServer& server) : server(server) {}

  const Challenge* FindOpen(const Player& challenger, const Player& challengee) const {
    for (const Challenge& challenge : open)
      if (challenge.challenger == challenger && challenge.IsListedFor(challengee)) return &challenge;
    return nullptr;
  }
  // Challenging somebody who has challenged him to the same already accepts that challenge.
  ValueDictionary Create(const Player& challenger, const Player& challengee, const std::string& kind) {
    if (const Challenge* theirs = FindOpen(challengee, challenger)) {
      if (theirs->kind != kind)
        Backend::Refuse("friends.challenge.other_kind." + theirs->kind, challengee.Name());
      return DescribePreMatch(challenger, theirs->uid);
    }
    ValueDictionary match = OpenPreMatch({.players = {challenger, challengee},
                                          .occasion = Occasion::Challenge,
                                          .friendly = true,
                                          .gameType = kind});
    open.push_back({match.At("uid").As<std::string>(), kind, challenger, challengee});
    NoteQuestion(challengee);
    challengee.Push(ListMessage, {{"update", ValueList{Item(open.back())}}});
    return match;
  }
  bool HasOwn(const Player& player) const { return std::ranges::count(open, player, &Challenge::challenger); }

  void Refuse(const Player& player, const std::string& uid) {
    const Challenge* challenge = Find(uid);
    if (challenge && challenge->IsListedFor(player)) CancelPreMatch(server, uid);
  }
  void SendList(const Player& player) const {
    ValueList items;
    for (const Challenge& challenge : open)
      if (challenge.IsListedFor(player)) items.Add(Item(challenge));
    player.Push(ListMessage, {{"init", items}});
  }

  void OnEntered(const PreMatchEntered& event) {
    Challenge* challenge = Find(event.uid);
    if (challenge && event.player == challenge->challengee) Unlist(*challenge);
  }
  void OnClosed(const std::string& uid) {
    if (Challenge* challenge = Find(uid)) Unlist(*challenge);
    std::erase_if(open, [&](const Challenge& challenge) { return challenge.uid == uid; });
  }
  void OnDisconnected(const Player& player) const {
    for (const Challenge& challenge : open)
      if (challenge.IsListedFor(player)) TellChallenger(challenge, "went_offline");
  }
  // In two minutes he may play more than one match.
  void OnWhereaboutsChanged(const Player& player) {
    if (player.Where() != Whereabouts::Match && player.Where() != Whereabouts::Cup) return;
    for (Challenge& challenge : open)
      if (challenge.IsListedFor(player) && !std::exchange(challenge.toldOfMatch, true))
        TellChallenger(challenge, "is_playing");
  }
  // A player with a seat in a waiting room gets to the home screen only if he has lost his connection while he picked
  // his line-up. The challenge leads him back to it.
  void OnCameHome(const Player& player) const {
    if (player.Where() != Whereabouts::PreMatch) return;
    for (const Challenge& challenge : open)
      if (challenge.challenger == player || (challenge.challengee == player && !challenge.isListed))
        player.Push(CreateMessage, DescribePreMatch(player, challenge.uid));
  }

 private:
  Challenge* Find(const std::string& uid) {
    const auto found = std::ranges::find(open, uid, &Challenge::uid);
    return found == open.end() ? nullptr : &*found;
  }
  ValueDictionary Item(const Challenge& challenge) const {
    ValueDictionary item = DescribePreMatch(challenge.challengee, challenge.uid);
    item["challenger"] = challenge.challenger.User();
    return item;
  }
  static void TellChallenger(const Challenge& challenge, const std::string& news) {
    const Player& waiting = challenge.challenger;
    waiting.Push(
        "Server.Message",
        {{"msg", waiting.Text("friends.challenge." + news, {{"name", challenge.challengee.Name()}})}});
  }
  static void Unlist(Challenge& challenge) {
    if (!std::exchange(challenge.isListed, false)) return;
    NoteAnswer(challenge.challengee);
    challenge.challengee.Push(ListMessage, {{"remove", std::vector{challenge.uid}}});
  }

  GameServer& server;
  std::vector<Challenge> open;
};

// A player's computer friends ask him for a few matches a day, when he has had nothing to do for a while. They ask one
// after the other: while he played with one, the other's challenge would run out.
class ComputerChallengers {
 public:
  explicit ComputerChallengers(GameServer& server) : server(server) {}

  void Consider(const Player& player) {
    if (Available(player).empty())
      waits.Remove(player.uid);
    else if (!waits[player.uid].IsRunning())
      Await(player);
  }
  // They come and go while he is away from his desk, too.
  void OnFriendsChanged(const Player& player) {
    if (!waits.ContainsKey(player.uid)) Consider(player);
  }

 private:
  static constexpr char LastDay[] = "challenged_on", CountThatDay[] = "challenges_that_day",
                        Count[] = "computer_challenges";

  int CountToday(const Player& player) const {
    if (player.Fact(LastDay) != Value(server.timers.Today().Text())) return 0;
    return player.Fact(CountThatDay).If<int>().value_or(0);
  }

  std::vector<Player> Available(const Player& player) const {
    if (!server.eventful || !player.IsReady() || !WhyUnavailable(player).empty() ||
        CountToday(player) >= MostComputersADay)
      return {};
    std::vector<Player> friends = OnlineFriendsOf(player);
    std::erase_if(friends, std::not_fn(&Player::Computer));
    return friends;
  }

  void Await(const Player& player) {
    waits[player.uid] = server.timers.After(ComputersWaitSeconds, [this, player] { Challenge(player); });
  }

  // The kinds take turns. But whoever begins on a Friday can finish the weekly challenge only if they ask for its kind.
  static std::string KindOf(int turn, const Player& player) {
    const auto mode = ModeOfMatchesWithFriends(player);
    if (!mode) return std::string(OfferedKinds[turn % OfferedKinds.size()]);
    return *mode == Mode::Classic ? "unlimited" : "head_to_head";
  }

  // Friends take turns. Waits for a quiet moment, because a popup would hide the challenge while its time runs out. The
  // next one comes only once he has answered or been somewhere else: he may have left his desk.
  void Challenge(const Player& player) {
    const std::vector<Player> friends = Available(player);
    if (friends.empty()) return void(waits.Remove(player.uid));
    if (!HasHadQuiet(player, BetweenNotices)) return Await(player);
    const int turn = player.Fact(Count).If<int>().value_or(0), today = CountToday(player);
    server.Feature<Challenges>().Create(friends[turn % friends.size()], player, KindOf(turn, player));
    player.SetFact(Count, turn + 1);
    player.SetFact(CountThatDay, today + 1);
    player.SetFact(LastDay, server.timers.Today().Text());
  }

  GameServer& server;
  Dictionary<std::string, Timer> waits;  // one that has run out stays until he has answered or been elsewhere
};

}  // namespace

bool HasChallenged(const Player& one, const Player& other) {
  return one.Server().Feature<Challenges>().FindOpen(one, other);
}

void AddChallenges(GameServer& server) {
  auto& challenges = server.Feature<Challenges>();
  auto& computers = server.Feature<ComputerChallengers>();
  server.On(CreateMessage, [&challenges](Call& call) {
    const std::string kind = call.Text("game_type", "unlimited");
    const Player challengee(call.server, call.Text("challengee"));
    if (!std::ranges::count(OfferedKinds, kind)) Refuse("friends.challenge.unknown_kind");
    call.player.RequireFree();
    if (challenges.HasOwn(call.player)) Refuse("friends.challenge.one_at_a_time");
    if (const std::string why = WhyNotChallengeable(challengee, call.player); !why.empty()) Refuse(why);
    call.Answer(challenges.Create(call.player, challengee, kind));
  });
  server.On("Match.Pre.Challenge.Refuse", [&challenges, &computers](Call& call) {
    challenges.Refuse(call.player, call.Text("challenge_match_uid"));
    computers.Consider(call.player);
    call.Answer();
  });

  Events& events = server.events;
  events.On<SignedIn>([&challenges](const SignedIn& event) { challenges.SendList(event.player); });
  events.On<PreMatchEntered>([&challenges](const PreMatchEntered& event) { challenges.OnEntered(event); });
  events.On<PreMatchClosed>([&challenges](const PreMatchClosed& event) { challenges.OnClosed(event.uid); });
  events.On<Disconnected>(
      [&challenges](const Disconnected& event) { challenges.OnDisconnected(event.player); });
  events.On<WhereaboutsChanged>(
      [&challenges](const WhereaboutsChanged& event) { challenges.OnWhereaboutsChanged(event.player); });
  events.On<CameHome>([&challenges](const CameHome& event) { challenges.OnCameHome(event.player); });

  const auto consider = [&computers](const auto& event) { computers.Consider(event.player); };
  events.On<AfterReady>(consider);
  events.On<CameHome>(consider);
  events.On<WhereaboutsChanged>(consider);
  events.On<FriendsChanged>(
      [&computers](const FriendsChanged& event) { computers.OnFriendsChanged(event.player); });
  events.On<TourEnded>(consider);
  events.On<Disconnected>(consider);
}

}  // namespace Backend
