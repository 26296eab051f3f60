#include "backend/commands/lobbies/PreMatch.h"

#include <algorithm>
#include <cmath>

#include "backend/GameServer.h"
#include "backend/Secrets.h"
#include "backend/commands/Lineups.h"
#include "backend/commands/match/Classic.h"
#include "backend/commands/match/HeadToHead.h"
#include "backend/rules/CupTimetable.h"
#include "backend/rules/LentCards.h"

namespace Backend {

namespace {

const std::string Prefix = "Match.Pre.";
constexpr double ActivationSeconds = 3, ExpirySeconds = 120, ShortestWait = 30;
constexpr double ComputerSitsAfter = 3, ComputerIsReadyAfter = 5;
constexpr double ShortestPick = 10, SecondsForLatecomers = 30;

class WaitingRoom;
struct WaitingRooms {
  explicit WaitingRooms(GameServer&) {}
  std::vector<std::shared_ptr<WaitingRoom>> all;
};

// The seats are fixed, whichever a client asks for: the creator has the first.
class WaitingRoom {
 public:
  explicit WaitingRoom(MatchSetup arranged)
      : server(arranged.players[0].Server()), match(std::move(arranged)) {
    match.uid = RandomText(16);
    server.rooms.Open(match.uid, lifetime,
                      {.admit =
                           [this](const Player& player) {
                             if (SeatOf(player) < 0) Refuse("match.no_seat");
                           },
                       .joined =
                           [this](const Player& player) {
                             if (isPicking) return AskForLineupAgain(player);
                             server.events.Tell(PreMatchEntered{Uid(), player});
                           },
                       .left = [this](const Player& player) { OnLeft(SeatOf(player)); }});
    ExpireIn(ExpirySeconds);
    if (match.players[0].Computer()) seats[0] = {.isTaken = true, .isReady = true};
    if (!match.players[1].Computer()) return;
    computer = server.timers.After(ComputerSitsAfter, [this] {
      Sit(1);
      computer = server.timers.After(ComputerIsReadyAfter - ComputerSitsAfter, [this] { ToggleReady(1); });
    });
  }

  const std::string& Uid() const { return match.uid; }
  bool Hears(const Call& call) const {
    return !isOver && call.request.Get("scope") == Value(Scope()) && server.rooms.Has(match.uid, call.player);
  }
  int SeatOf(const Player& player) const {
    return player == match.players[0] ? 0 : player == match.players[1] ? 1 : -1;
  }
  bool EndsWithout(const Player& player) const { return SeatOf(player) == 0 && !isPicking; }

  void Sit(int seat) {
    if (!seats[seat].isTaken) {
      match.players[seat].Begin(Whereabouts::PreMatch);
      seats[seat].isTaken = true;
      // Whoever accepts at the last moment still gets time to be ready.
      if (expiry.IsRunning() && expiry.SecondsLeft() < ShortestWait) ExpireIn(ShortestWait);
    }
    Update();
  }
  void ToggleReady(int seat) {
    if (isPicking)
      PickAgain(seat);
    else
      seats[seat].isReady = seats[seat].isTaken && !seats[seat].isReady;
    Update();
  }
  void Kick(int by, const std::string& uid) {
    if (by == 0 && uid == match.players[1].uid && seats[1].isTaken && !isPicking) {
      Tell(1, "GotKicked");
      Vacate(1);
    }
    Update();
  }
  void Cancel() {
    for (const int seat : {0, 1}) {
      Tell(seat, "Cancelled");
      Vacate(seat);
    }
    server.rooms.Close(match.uid);
    if (isPicking) TellLatecomers();
    End();
  }

  // Lists the viewer first, as the match will.
  ValueDictionary Description(int viewer) const {
    ValueList list;
    for (const int seat : {viewer, 1 - viewer}) {
      ValueDictionary entry{{"seat", seat == viewer ? 0 : 1},
                            {"ready", isPicking ? lineups[seat].has_value() : seats[seat].isReady}};
      if (seats[seat].isTaken) entry["user"] = match.players[seat].User();
      list.Add(std::move(entry));
    }
    const bool activates = activation.IsRunning();
    return {{"uid", match.uid},
            {"config", ValueDictionary{{"game_type", match.gameType}, {"friendly", match.friendly}}},
            {"creator_uid", match.players[0].uid},
            {"seats", list},
            {activates ? "activated_in_sec" : "auto_cancelled_in_sec",
             static_cast<int>(std::lround((activates ? activation : expiry).SecondsLeft()))}};
  }

 private:
  struct Seat {
    bool isTaken = false, isReady = false;
  };

  std::string Scope() const { return "match_" + match.uid; }
  void Tell(int seat, const char* command, ValueDictionary message = {}) const {
    message["scope"] = Scope();
    match.players[seat].Push(Prefix + command, std::move(message));
  }

  // A match that is about to begin isn't cancelled.
  void ExpireIn(double seconds) {
    expiry = server.timers.After(seconds,
                                 [this] { activation.IsRunning() ? ExpireIn(ActivationSeconds) : Cancel(); });
  }

  void Update() {
    const bool areReady = seats[0].isReady && seats[1].isReady;
    if (!isPicking && areReady != activation.IsRunning()) {
      activation.Stop();
      if (areReady) activation = server.timers.After(ActivationSeconds, [this] { Activate(); });
    }
    for (const int seat : {0, 1}) Tell(seat, "Update", Description(seat));
  }

  // Leaving cancels the match, unless the player went to the editor to pick his line-up or lost his connection during
  // that phase.
  void OnLeft(int seat) {
    if (isOver || seat < 0) return;
    const Player& player = match.players[seat];
    const bool mayReturn = isPicking && (IsInLineupEditor(player) || !server.realtime.Find(player.uid));
    if (!mayReturn) Cancel();
  }
  // Keeps a room under the same name, because a player who leaves the editor enters it again. He is told there that the
  // match is cancelled.
  void TellLatecomers() const {
    server.rooms.Open(match.uid, {.joined = [scope = Scope()](const Player& player) {
                        player.Push(Prefix + "Cancelled", {{"scope", scope}});
                      }});
    server.timers.After(SecondsForLatecomers, server.lifetime,
                        [&rooms = server.rooms, uid = match.uid] { rooms.Close(uid); });
  }
  void Vacate(int seat) {
    if (std::exchange(seats[seat], {}).isTaken) match.players[seat].End(Whereabouts::PreMatch);
  }

  // The editor takes the players out of the room and back again, so from now on they keep their seats when they leave.
  void PickLineups() {
    isPicking = true;
    expiry.Stop();
    pickAgain = server.timers.After(Rules::SecondsToPickLineup - ShortestPick, [] {});
    for (const int seat : {0, 1}) {
      lent[seat] = Rules::DrawThirty(server.random);
      if (match.players[seat].Computer())
        lineups[seat] = Rules::Autocomplete({}, Rules::OneOfEach(lent[seat]));
      else
        PickLineup(seat, Rules::SecondsToPickLineup);
    }
  }
  void PickLineup(int seat, double seconds, const Rules::Lineup& first = {}) {
    activation = server.timers.After(seconds + ActivationSeconds, [] {});  // only shown
    const auto done = [=, this](const Rules::Lineup& lineup) {
      lineups[seat] = lineup;
      if (lineups[1 - seat]) activation = server.timers.After(ActivationSeconds, [this] { Activate(); });
      for (const int told : {0, 1}) Tell(told, "Update", Description(told));
    };
    AskForLineup(match.players[seat], lent[seat], seconds, lifetime, done, first);
  }
  // A player who takes back that he is ready returns to his line-up, for the time that is left.
  void PickAgain(int seat) {
    if (!lineups[seat] || !pickAgain.IsRunning()) return;
    const Rules::Lineup before = *std::exchange(lineups[seat], std::nullopt);
    PickLineup(seat, pickAgain.SecondsLeft() + ShortestPick, before);
  }

  void Activate() {
    if (match.gameType == Rules::PickFromRandom && !isPicking) return PickLineups();
    server.database.AfterCommit([this] { StartMatch(); });
  }
  // Runs in a transaction of its own, so that a failure such as a full disk is noticed here. The seats stay taken, so
  // that `Cancel` can free both players then.
  void StartMatch() {
    const auto failure = server.Attempt([this] {
      for (const Player& player : match.players) player.End(Whereabouts::PreMatch);
      MatchSetup setup = match;
      if (setup.players[0].Computer()) {
        std::swap(setup.players[0], setup.players[1]);
        std::swap(lineups[0], lineups[1]);
      }
      if (setup.gameType == "head_to_head")
        StartHeadToHead(setup);
      else
        StartClassicMatch(setup, {.lineups = lineups});
    });
    failure ? Cancel() : End();
  }
  void End() {
    isOver = true;
    for (Timer* timer : {&expiry, &activation, &computer, &pickAgain}) timer->Stop();
    server.events.Tell(PreMatchClosed{Uid()});
    server.database.AfterCommit([&rooms = server.Feature<WaitingRooms>().all, this] {
      std::erase_if(rooms, [this](const auto& room) { return room.get() == this; });
    });
  }

  GameServer& server;
  MatchSetup match;
  std::array<Seat, 2> seats;
  std::array<std::vector<int>, 2> lent;                 // cards, for the game type with lent ones
  std::array<std::optional<Rules::Lineup>, 2> lineups;  // of lent cards, once each player has picked
  bool isPicking = false, isOver = false;
  Timer expiry, activation, computer;
  Timer pickAgain;  // runs while there is enough time left for `PickAgain`
  Lifetime lifetime;
};

WaitingRoom& RoomOf(GameServer& server, const std::string& uid) {
  for (const auto& room : server.Feature<WaitingRooms>().all)
    if (room->Uid() == uid) return *room;
  throw std::logic_error("no waiting room " + uid);
}

}  // namespace

ValueDictionary OpenPreMatch(MatchSetup match) {
  auto& rooms = match.players[0].Server().Feature<WaitingRooms>().all;
  return rooms.emplace_back(std::make_shared<WaitingRoom>(std::move(match)))->Description(0);
}

ValueDictionary DescribePreMatch(const Player& viewer, const std::string& uid) {
  const WaitingRoom& room = RoomOf(viewer.Server(), uid);
  return room.Description(room.SeatOf(viewer));
}

void CancelPreMatch(GameServer& server, const std::string& uid) { RoomOf(server, uid).Cancel(); }

void AddPreMatch(GameServer& server) {
  const auto on = [&server, &rooms = server.Feature<WaitingRooms>().all](const char* name, auto act) {
    server.On(Prefix + name, [&rooms, act](Call& call) {
      call.Answer();  // even if the room is gone, because the client blocks input until the answer
      const auto room = std::ranges::find_if(rooms, [&](const auto& one) { return one->Hears(call); });
      if (room != rooms.end()) act(**room, (*room)->SeatOf(call.player), call);
    });
  };
  on("Sit", [](WaitingRoom& room, int seat, Call&) { room.Sit(seat); });
  on("ToggleReady", [](WaitingRoom& room, int seat, Call&) { room.ToggleReady(seat); });
  on("Kick", [](WaitingRoom& room, int seat, Call& call) { room.Kick(seat, call.Text("user_uid", "")); });

  // Handles players who lose their connection before they have entered the room, which doesn't notice them.
  server.events.On<Disconnected>([&rooms = server.Feature<WaitingRooms>().all](const Disconnected& event) {
    const auto own =
        std::ranges::find_if(rooms, [&](const auto& room) { return room->EndsWithout(event.player); });
    if (own != rooms.end()) (*own)->Cancel();
  });
}

}  // namespace Backend
