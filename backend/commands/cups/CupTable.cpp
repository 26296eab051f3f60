/*
 * Runs one cup from its opening to the end of its room. Persons join through the room and computer
 * players fill the places; `cup` holds the rules and the stage, while `members` holds what the
 * server needs for each place. Each change to `cup` after the start has to be followed by
 * `Proceed`, which settles those who are out, enters a new stage and publishes the state. Entering
 * a stage sets a clock, opens editors or kicks off matches, whose ends change `cup` again. Because
 * a rollback can undo the database but not this memory, several steps restore or repeat
 * themselves.
 */
#include "backend/commands/cups/CupTable.h"

#include <algorithm>
#include <cmath>

#include "backend/GameServer.h"
#include "backend/commands/Lineups.h"
#include "backend/commands/cups/CupMessages.h"
#include "backend/commands/cups/CupPrizes.h"
#include "backend/commands/match/Classic.h"
#include "backend/rules/ClassicComputer.h"
#include "backend/rules/LentCards.h"

namespace Backend {

using Stage = Rules::Cup::Stage;

namespace {

constexpr int PlacesKeptFree = 2, SecondsBetweenComputers = 27, NoEndKnown = -1000;
constexpr double GatheringSeconds = 60, CountdownSeconds = 10, ComputedMatchSeconds = 20,
                 SecondsOfRoomAfterEnd = 300;
constexpr double SecondsToSeeTheEnd = 4;
constexpr double SecondsToRetry = 5;
constexpr double SecondsBetweenComputations = 0.25;  // so that each has a frame of its own
constexpr int CardSums[] = {2850, 2950, 3050};       // of computer players, by strength

int MillisLeft(const Timer& timer) { return static_cast<int>(std::lround(1000 * timer.SecondsLeft())); }

}  // namespace

CupTable::CupTable(GameServer& server, Rules::Fixture fixture) : fixture(fixture), server(server) {
  server.rooms.Open(fixture.Uid(), lifetime,
                    {.admit = [this](const Player& player) { Admit(player); },
                     .joined = [this](const Player& player) { OnJoined(player); },
                     .left = [this](const Player& player) { OnLeft(player); }});
}

int CupTable::PlaceOf(const Player& player) const {
  for (int place = 0; place < Cup::Places; ++place)
    if (members[place] && members[place]->player == player) return place;
  return Cup::Nobody;
}

// Nobody is held while the cup is open, and a rank means that he is out or has finished. In
// between, he has to surrender to leave.
bool CupTable::Holds(const Player& player) const {
  const int place = PlaceOf(player);
  return cup.stage != Stage::Open && place != Cup::Nobody && !cup.Rank(place);
}

bool CupTable::HoldsAPerson() const {
  const auto isHeld = [this](const auto& member) {
    return member && !member->player.Computer() && Holds(member->player);
  };
  // A pending retry counts too, because the step that it repeats may still owe someone his place
  // or prize.
  return retry.IsRunning() || std::ranges::any_of(members, isHeld);
}

bool CupTable::IsDone() const {
  // This also covers a cup that no person joined, which `Start` leaves in the open stage.
  if (cup.stage == Stage::Open) return !cup.HasHuman() && !fixture.IsOpen(server.timers.Now());
  if (cup.stage != Stage::Over || retry.IsRunning()) return false;
  // All places are filled once the cup has started, so no member is null here. The room closes
  // when its time is up, or sooner if it is empty and nobody is still expected back from a match.
  const bool awaits = std::ranges::any_of(members, [](const auto& member) { return member->isAwaited; });
  return !clock.IsRunning() || (!awaits && server.rooms.Members(fixture.Uid()).empty());
}

// Entrants.

void CupTable::Admit(const Player& player) const {
  // An entrant may always come back, even during the cup, so none of the conditions for newcomers
  // apply to him.
  if (PlaceOf(player) != Cup::Nobody) return;
  if (!MayEnter(player, *fixture.lobby)) Refuse("cups.for_winners");
  if (cup.stage != Stage::Open || !fixture.IsOpen(server.timers.Now())) Refuse("cups.not_open");
  if (cup.Count() == Cup::Places) Refuse("cups.full");
  player.RequireFree();
  const auto lineup = PlayedLineup(player);
  if (!lineup) Refuse("lineups.none_valid");
  if (Rules::FindViolation(*lineup, fixture.Kind().restriction)) Refuse("cups.restricted");
}

void CupTable::OnJoined(const Player& player) {
  if (const int place = PlaceOf(player); place != Cup::Nobody) {
    Member& member = *members[place];
    member.isAwaited = false;
    // He was given longer to return from his match. Now that he is here, the short time to see the
    // result is enough.
    if (member.release.IsRunning()) ReleaseIn(SecondsToSeeTheEnd, member);
    cup.SetPresent(place, true);
    Proceed();
    if (Holds(player)) AskForLineupAgain(player);
    return;
  }
  player.Begin(Whereabouts::Cup);
  // `value` throws if there is no line-up, which `Admit` checks for. The eight cards are swapped
  // once here, and `LineupOf` then returns the stored line-up for each match.
  Rules::Lineup lineup = PlayedLineup(player).value();
  if (fixture.Kind().type == Rules::EightRandom) lineup = Rules::SwapEight(lineup, server.random);
  server.events.Tell(CupJoined{player, fixture});
  Seat(player).lineup = lineup;
  Publish();
}

void CupTable::OnLeft(const Player& player) {
  const int place = PlaceOf(player);
  if (place == Cup::Nobody) return;
  // After the start he keeps his place and only counts as absent, so he can return. If he was
  // already settled, he is set free at once instead of when the timer ends.
  if (cup.stage != Stage::Open) {
    Release(player);
    return cup.SetPresent(place, false);
  }
  if (!server.realtime.Find(player.uid))  // after the commit, because a full disk must not keep him here
    server.database.AfterCommit([player, text = TextFor(player, "cups.place_lost")] {
      player.Post("Server.Message", {{"msg", text}});
    });
  player.End(Whereabouts::Cup);
  cup.Withdraw(place);
  members[place].reset();
  Publish();
}

std::string CupTable::TextFor(const Player& player, const char* text) const {
  return player.Text(text, {{"cup", player.Text("cups.label_" + std::string(fixture.Kind().brand))}});
}

// Gives an entrant a random free place, which replaces a draw.
CupTable::Member& CupTable::Seat(const Player& player) {
  int place = 0;
  // A taken place is passed without using up a skip, so each free place is equally likely. With 0
  // and 2 taken and a skip of 1, it passes 0, skips 1, passes 2 and stops at 3. At least one place
  // has to be free, or the loop would run past the end.
  for (int skip = server.random.Below(Cup::Places - cup.Count()); members[place] || skip-- > 0;) ++place;
  cup.Join(place, !player.Computer());
  members[place] = std::make_unique<Member>();
  members[place]->player = player;
  return *members[place];
}

Player CupTable::AnotherComputer() const {
  // Draws again until the computer player has no seat yet, so there have to be enough of them of
  // the strength in question.
  while (true) {
    const auto strength =
        fixture.lobby->isForWinners ? Strength::Champion : static_cast<Strength>(server.random.Below(3));
    const Player drawn = server.players.ComputerByLot(strength);
    if (PlaceOf(drawn) == Cup::Nobody) return drawn;
  }
}

const Rules::Lineup& CupTable::LineupOf(Member& member) {
  // A person has had a line-up since he joined, so only computer players get past this line.
  // Theirs is made when first needed and then kept for the rest of the cup.
  if (member.lineup) return *member.lineup;
  const Rules::CupKind& kind = fixture.Kind();
  if (kind.type == Rules::PickFromRandom)
    return member.lineup.emplace(Rules::Autocomplete({}, Rules::OneOfEach(Rules::DrawThirty(server.random))));
  const ComputerPlayer& computer = *member.player.Computer();
  const Rules::Lineup lineup = Rules::WithFirstAddOns(
      Rules::LineupFor(computer.club, CardSums[static_cast<int>(computer.strength)], kind.restriction));
  return member.lineup.emplace(kind.type == Rules::EightRandom ? Rules::SwapEight(lineup, server.random)
                                                               : lineup);
}

// The course of the cup.

void CupTable::FollowCalendar() {
  if (cup.stage != Stage::Open) return;
  const std::int64_t now = server.timers.Now();
  if (now >= fixture.start) return Start();
  const auto isComputer = [](const auto& member) { return member && member->player.Computer(); };
  const int before = cup.Count();
  // One computer player is due for every full 27 seconds since the opening: after 80 seconds 2,
  // after 81 seconds 3. They stop when only the places kept for persons are left, and `Start`
  // fills those.
  while (cup.Count() < Cup::Places - PlacesKeptFree &&
         std::ranges::count_if(members, isComputer) < (now - fixture.Opens()) / SecondsBetweenComputers)
    Seat(AnotherComputer());
  if (cup.Count() != before) Publish();
}

void CupTable::Start() {
  // Without a person the stage stays open, and `IsDone` gives the table up once the fixture has
  // closed.
  if (!cup.HasHuman()) return;
  for (const auto& member : members) {  // after the commit, because a full disk must not hold up the cup
    if (!member || member->player.Computer()) continue;
    server.database.AfterCommit(
        [player = member->player, text = TextFor(member->player, "cups.lost")] { TellIfLost(player, text); });
  }
  while (cup.Count() < Cup::Places) Seat(AnotherComputer());
  cup.Start(fixture.Kind().type == Rules::PickFromRandom);
  Proceed();
}

void CupTable::Surrender(const Player& player) {
  if (!cup.Surrender(PlaceOf(player))) Refuse("club.busy.match");
  Proceed();
}

// Follows each change to `cup`. A rollback, as on a full disk, doesn't take back that change, so this runs again later.
void CupTable::Proceed() {
  // `entered` has to go back as well. Otherwise the retry would take the stage for entered, and
  // its clocks, editors and matches would never be set up again.
  server.database.OnRollback([this, before = entered] {
    entered = before;
    retry = server.timers.After(SecondsToRetry, [this] { Proceed(); });
  });
  // This goes over everyone with a rank each time, and `Settle` itself skips those it has dealt
  // with.
  for (int place = 0; place < Cup::Places; ++place)
    if (members[place] && cup.Rank(place)) Settle(*members[place], cup.Rank(place));
  // With the round in the comparison, a stage is entered anew even if only the round has moved on.
  if (const std::pair now{cup.stage, cup.round}; std::exchange(entered, now) != now) EnterStage();
  // Comes after the stage is entered, so that the messages show the time left on its new clock.
  Publish();
}

void CupTable::EnterStage() {
  const auto deadline = [this] {
    cup.Deadline();
    Proceed();
  };
  // A deadline of the previous stage must not fire in this one, for instance when a stage ended
  // early.
  clock.Stop();
  switch (cup.stage) {
    case Stage::Lineups:
      // This clock is only shown. Each editor has a timer of its own.
      clock = server.timers.After(Rules::SecondsToPickLineup + 1, [] {});
      for (int place = 0; place < Cup::Places; ++place) {
        if (!cup.entrants[place]->owesLineup) continue;
        AskForLineup(members[place]->player, Rules::DrawThirty(server.random), Rules::SecondsToPickLineup,
                     members[place]->editor, [this, place](const Rules::Lineup& lineup) {
                       // Stored first, because `Proceed` may move on to a match that is played
                       // with it.
                       members[place]->lineup = lineup;
                       cup.HandInLineup(place);
                       Proceed();
                     });
      }
      break;
    case Stage::Gathering:
      clock = server.timers.After(GatheringSeconds, deadline);
      break;
    case Stage::Countdown:
      clock = server.timers.After(CountdownSeconds, deadline);
      break;
    case Stage::Playing:
      for (int tie = 0; tie < Cup::Ties; ++tie)
        if (cup.IsDue(tie)) KickOff(tie);
      break;
    case Stage::Over:
      // The timer does nothing when it ends. `IsDone` looks at whether it still runs.
      clock = server.timers.After(SecondsOfRoomAfterEnd, [] {});
      break;
    case Stage::Open:
      break;
  }
}

// Computes the result if no person plays, or if the match can't be started, so that the others needn't wait.
void CupTable::KickOff(int tie) {
  const bool hasHuman = !InSlot(2 * tie).player.Computer() || !InSlot(2 * tie + 1).player.Computer();
  if (hasHuman && StartMatch(tie)) return;
  // The small addition spreads the computations: tie 6 waits 20 + 2 * 0.25 = 20.5 seconds.
  server.timers.After(ComputedMatchSeconds + tie % 4 * SecondsBetweenComputations, lifetime,
                      [this, tie] { Compute(tie); });
}

bool CupTable::StartMatch(int tie) {
  // The side of team A, which has to be a person.
  const int first = InSlot(2 * tie).player.Computer() ? 1 : 0;
  // Seats are in the order of the match, slots in that of the tie, and `^ first` converts between
  // them. If `first` is 1, seat 0 is side 1 of the tie. The pointers stay valid in the callbacks
  // below, because a seat is only cleared while the cup is open.
  Member* const seats[] = {&InSlot(2 * tie + first), &InSlot(2 * tie + 1 - first)};
  // False if anything in here throws, and `KickOff` then has the tie computed instead.
  return !server.Attempt([&] {
    const std::array cardSums{LineupOf(*seats[0]).CardSum(), LineupOf(*seats[1]).CardSum()};
    // Settled before kick-off, because both players are told what a draw would mean for them.
    // `onEnd` uses the same choice, so a second lot can't contradict the message.
    const int favoured = Cup::SideForDraw(cardSums, server.random.Below(2));
    MatchSetup match{.players = {seats[0]->player, seats[1]->player},
                     .occasion = Occasion::Cup,
                     .tracking = {{"cup_type", fixture.Kind().type}, {"cup_phase", cup.round}},
                     .finished = {{"back_to_cup_room_uid", fixture.Uid()}},
                     .listener = lifetime.Watched()};
    const std::string reason = cardSums[0] == cardSums[1] ? "_by_lot" : "_by_card_sum";
    match.drawMessages[favoured] = "cups.through" + reason;
    match.drawMessages[1 - favoured] = "cups.out" + reason;
    if (tie == Cup::Final) match.takesCupOnDraw = favoured;
    match.onGoal = [=, this](const std::array<int, 2>& goals) {
      cup.Score(tie, {goals[first], goals[1 - first]});
      Publish();
    };
    match.onEnd = [=, this](const MatchResult& played) {
      Cup::Result result{.drawGoesTo = favoured ^ first};
      for (const int seat : {0, 1}) {
        result.goals[seat ^ first] = played.sides[seat].goals;
        result.gaveUp[seat ^ first] = played.sides[seat].gaveUp;
        // Whoever is still connected is expected back in the room, which gives him more time in
        // `Settle`. `OnJoined` clears this.
        seats[seat]->isAwaited = seats[seat]->player.IsConnected();
        seats[seat]->user = seats[seat]->player.User();  // a crown may have changed hands
      }
      // A match that can't be saved ends once more later, so the cup waits for it. If only what follows fails, the
      // result stays, because the match won't end again.
      server.database.OnRollback([this, before = cup] { cup = before; });
      cup.Decide(tie, result);
      server.Attempt([this] { Proceed(); });
    };
    StartClassicMatch(std::move(match), {.lineups = {seats[0]->lineup, seats[1]->lineup}});
  });
}

void CupTable::Compute(int tie) {
  using namespace Rules::Classic;
  const std::array<Team, 2> teams{Team{LineupOf(InSlot(2 * tie))}, Team{LineupOf(InSlot(2 * tie + 1))}};
  Game game(teams, server.random.Below(2));
  while (game.phase != Phase::Over) {
    if (game.IsShowing()) {
      game.GoOn();
      continue;
    }
    // A person plays here only if his match couldn't be started. His moves are then chosen at
    // regular strength.
    const ComputerPlayer* computer = InSlot(2 * tie + game.actor).player.Computer();
    const Move move =
        ChooseMove(game.SeenBy(game.actor), computer ? computer->strength : Strength::Regular, server.random);
    if (!game.Make(game.actor, move)) throw std::logic_error("The computer's move is against the rules.");
  }
  const std::array cardSums{teams[0].lineup.CardSum(), teams[1].lineup.CardSum()};
  // Teams are in slot order here, so the sides need no conversion as they do in `StartMatch`.
  cup.Decide(tie, {.goals = {game.sides[0].score, game.sides[1].score},
                   .drawGoesTo = Cup::SideForDraw(cardSums, server.random.Below(2))});
  Proceed();
}

void CupTable::Settle(Member& member, int rank) {
  // Marked before anything is done, so each person is settled once. Computer players have nothing
  // to be paid or released from.
  if (std::exchange(member.isSettled, true) || member.player.Computer()) return;
  // Clearing the mark lets the retry in `Proceed` settle him again, since his prize was rolled
  // back with the rest.
  server.database.OnRollback([&member] {
    member.isSettled = false;
    member.release.Stop();
  });
  // Someone who surrendered while building his line-up must not hand one in afterwards.
  member.editor.End();
  TellIfLost(member.player, {});
  // A prize that can't be paid must not keep him, or the others, in the cup.
  server.Attempt([&] { AwardCup(member.player, fixture, rank); });
  // Popups in his outbox open as soon as he is free. They would give the result away or cover it, so he stays in the
  // cup until he has seen it.
  if (member.isAwaited) return ReleaseIn(GatheringSeconds, member);
  if (server.rooms.Has(fixture.Uid(), member.player)) return ReleaseIn(SecondsToSeeTheEnd, member);
  member.player.End(Whereabouts::Cup);
}

void CupTable::ReleaseIn(double seconds, Member& member) {
  member.release = server.timers.After(seconds, [player = member.player] { player.End(Whereabouts::Cup); });
}

void CupTable::Release(const Player& player) {
  const int place = PlaceOf(player);
  // A running timer shows that he has been settled. Without it he either is still in the cup or
  // has been set free already.
  if (place == Cup::Nobody || !members[place]->release.IsRunning()) return;
  members[place]->release.Stop();
  player.End(Whereabouts::Cup);
}

// Messages to the room, which always have the whole state.

void CupTable::Publish() {
  const std::vector<Player> readers = server.rooms.Members(fixture.Uid());
  if (readers.empty()) return;
  // These parts are the same for all readers and are built once. The configuration and the state
  // depend on the reader's language and place, so the loop below makes them for each.
  ValueList tree, matches;
  for (int slot = 0; slot < Cup::Slots; ++slot) {
    // Slots of later rounds are empty until the ties before them are decided.
    if (cup.slots[slot].entrant == Cup::Nobody) continue;
    ValueDictionary entry = Side(slot);
    entry["slot"] = slot;
    tree.Add(std::move(entry));
  }
  for (int tie = 0; tie < Cup::Ties; ++tie) {
    if (!cup.IsDecided(tie) && !cup.IsRunning(tie)) continue;
    matches.Add(ValueDictionary{{"uid", std::to_string(tie)},
                                {"phase", Cup::RoundOf(tie)},
                                {"running", cup.IsRunning(tie)},
                                {"teams", ValueList{Value(Side(2 * tie)), Value(Side(2 * tie + 1))}}});
  }

  for (const Player& reader : readers) {
    if (PlaceOf(reader) == Cup::Nobody) continue;  // he is just leaving
    const auto push = [&](const char* command, ValueDictionary message) {
      message["scope"] = "cup_" + fixture.Uid();
      reader.Push(command, std::move(message));
    };
    push("Cup.Stats", {{"config", CupMessages::Config(fixture, reader)},
                       {"current_phase", cup.round},
                       {"total_phases", Cup::Rounds},
                       {"num_players_started", cup.Count()},
                       {"num_players_left", cup.CountLeft()}});
    push("Cup.State", StateFor(PlaceOf(reader)));
    push("Cup.Tree", {{"tree", tree}});
    reader.Push("Cup.Matches", {{"init", matches}});
  }
}

ValueList CupTable::UsersIn(int slot) const {
  Member& member = InSlot(slot);
  // The description is kept, because the whole tree is sent again after each goal. The end of a
  // match replaces it for both players.
  if (member.user.IsNull()) member.user = member.player.User();
  return {member.user};
}

ValueDictionary CupTable::Side(int slot) const {
  const Cup::Slot& side = cup.slots[slot];
  return {{"users", UsersIn(slot)}, {"score", side.score}, {"won", side.won}, {"lost", side.lost}};
}

ValueDictionary CupTable::StateFor(int place) const {
  const auto state = [&](const char* variant, ValueDictionary content) {
    return ValueDictionary{{"require_surrender_to_leave", Holds(members[place]->player)},
                           {variant, std::move(content)}};
  };
  const auto wait = [&](const char* type, int millis, std::vector<std::string> args = {}) {
    return state("wait", {{"type", type}, {"args", std::move(args)}, {"millis_left", millis}});
  };
  if (cup.stage == Stage::Open) return wait("start", CupMessages::MillisUntil(fixture.start));
  if (cup.stage == Stage::Over) {
    // If the first side of the final lost, `lost` adds 1 and the winner is the second side. The
    // first slot of a tie is even, so `^ 1` gives the other one.
    const int winner = 2 * Cup::Final + cup.slots[2 * Cup::Final].lost, second = winner ^ 1;
    return state("cup_finished", {{"firsts", UsersIn(winner)},
                                  {"seconds", UsersIn(second)},
                                  {"first_score", cup.slots[winner].score},
                                  {"second_score", cup.slots[second].score}});
  }
  // Has to come before the cases below, which ask for a next tie that only someone still in the
  // cup has.
  if (const Cup::Entrant& entrant = *cup.entrants[place]; entrant.outIn)
    return state("dropped_out",
                 {{"type", entrant.hasSurrendered ? "surrendered" : "lost"}, {"phase", entrant.outIn}});
  if (cup.stage == Stage::Lineups) return wait("lineup", MillisLeft(clock));
  const int tie = cup.NextTie(place);
  if (cup.stage == Stage::Countdown && cup.IsDue(tie))
    return state("wait_for_match",
                 {{"opponents", UsersIn(cup.OpponentOf(place))}, {"millis_left", MillisLeft(clock)}});
  // The clock belongs to the round being gathered. Someone whose next tie isn't due yet, or who
  // waits while others play, gets the negative value instead of a time.
  const bool isNext = cup.stage == Stage::Gathering && cup.IsDue(tie);
  return wait("round", isNext ? MillisLeft(clock) : NoEndKnown, {std::to_string(Cup::RoundOf(tie))});
}

}  // namespace Backend
