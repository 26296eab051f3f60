/*
 * Carries what two-seat matches of different modes have in common: opening a table, announcing
 * start and end, paying, and finding a player's table. `Matches::Open` reserves both players,
 * keeps the table and calls `Begin`, from where the mode runs itself until the match is finished.
 * Opening and finishing use the database's rollback and commit hooks to keep the tables in memory
 * in step with what is stored. Lost connections reach the table as `OnAway`, and a player who gets
 * ready during a match is sent its start again.
 */
#include "backend/commands/match/MatchTable.h"

#include <algorithm>

#include "backend/GameServer.h"
#include "backend/Secrets.h"
#include "engine/runtime/Runtime.h"

namespace Backend {

namespace {

constexpr double SecondsToRetry = 5;
// Indexed by `Occasion`, so the order must follow that enum. Two occasions share "PvsAI".
constexpr const char* MatchTypes[] = {"1vs1",       "PvsAI", "PvsAI",      "challenge",
                                      "tournament", "saga",  "match_event"};
constexpr const char* TextIfLost = "text_if_lost";  // a player's fact

// Tells a player who has closed the game how his match ended, because he finds no other trace of it when he comes back.
void PostOutcome(const MatchSide& own, const Player& other) {
  constexpr const char* Texts[] = {"match.missed.win", "match.missed.draw", "match.missed.loss"};
  // If both have given up, `ResultOf` makes it a draw, so neither reads the forfeit text.
  const bool stayedAway = own.gaveUp && own.outcome == Outcome::Loss;
  const char* text = stayedAway ? "match.missed.forfeit" : Texts[static_cast<int>(own.outcome)];
  own.player.Post("Server.Message", {{"msg", own.player.Text(text, {{"name", other.Name()}})}});
}

// On equal keys `more` wins, so `setup.tracking` can replace the match type, and `setup.finished`
// the keys of the final message.
ValueDictionary Joined(ValueDictionary keys, const ValueDictionary& more) {
  for (const auto& [key, value] : more) keys[key] = value;
  return keys;
}

}  // namespace

// `server` is read from `arranged` before that is moved into `setup`. Members are initialized in
// the order of their declaration, which therefore has to keep `server` ahead of `setup`.
MatchTable::MatchTable(Mode mode, MatchSetup arranged)
    : server(arranged.players[0].Server()),
      mode(mode),
      setup(std::move(arranged)),
      began(server.timers.Now()) {
  // With the same player twice, `SeatOf` could only ever find seat 0.
  if (At(0) == At(1)) throw std::invalid_argument("Nobody plays against himself.");
  if (setup.uid.empty()) setup.uid = RandomText(16);
}

int MatchTable::SeatOf(const Player& player) const { return player == At(0) ? 0 : player == At(1) ? 1 : -1; }

// Adds the table's scope, which `SendStart` leaves out by pushing to the player directly.
void MatchTable::Push(int seat, const std::string& command, ValueDictionary message) const {
  message["scope"] = Scope();
  At(seat).Push(command, std::move(message));
}

void MatchTable::TellGoals(const std::array<int, 2>& goals) const {
  // The listener may be gone before the match is over, so its life is checked before the callback
  // runs.
  if (setup.onGoal && setup.listener.Alive()) Guarded([&] { setup.onGoal(goals); });
}

ValueDictionary MatchTable::Description() const {
  ValueList seats;
  for (const int seat : {0, 1})
    seats.Add(ValueDictionary{{"seat", seat}, {"user", At(seat).User()}, {"ready", true}});
  return {{"uid", Uid()},
          {"config", ValueDictionary{{"game_type", setup.gameType}, {"friendly", setup.friendly}}},
          {"creator_uid", At(0).uid},
          {"seats", seats}};
}

ValueDictionary MatchTable::Tracking() const {
  // The first occasion becomes "h2h_1vs1" in a head-to-head match and "1vs1" in other modes.
  const std::string prefix = mode == Mode::HeadToHead ? "h2h_" : "";
  return Joined({{"match_type", prefix + MatchTypes[static_cast<int>(setup.occasion)]}}, setup.tracking);
}

void MatchTable::SendStart(int seat) const {
  At(seat).Push(
      "Match.GameStart",
      {{"match", Description()}, {std::string(NameOf(mode)), StartFor(seat)}, {"tracking", Tracking()}});
}

MatchResult MatchTable::ResultOf(const Ending& ending) const {
  MatchResult result{Uid(), mode, setup.occasion, setup.friendly};
  result.isPlayed = ending.pays;
  for (const int seat : {0, 1}) {
    // Giving up counts as -1, below any real score. Whoever gives up at 3:1 compares -1 with 1 and
    // loses, though his 3 goals stay in the result. If both give up, -1 meets -1 and it is a draw.
    const auto standing = [&](int of) { return ending.gaveUp[of] ? -1 : ending.goals[of]; };
    const int lead = standing(seat) - standing(1 - seat);
    const Outcome outcome = lead == 0 ? Outcome::Draw : lead > 0 ? Outcome::Win : Outcome::Loss;
    result.sides[seat] = {At(seat), outcome, ending.goals[seat], ending.gaveUp[seat]};
  }
  return result;
}

// Has to run inside a transaction, because its hooks wait for the commit or rollback. `isOver`
// isn't reset by a rollback, so `Of` no longer finds the table while a retry is pending.
void MatchTable::Finish(const Ending& ending) {
  isOver = true;
  // Registered first, so that it covers a failure of anything below. `ending` is copied into the
  // retry, because the caller's object is gone by then.
  server.database.OnRollback([=, this] {
    retry = server.timers.After(
        SecondsToRetry, [=, this] { server.database.AfterCommit([=, this] { FinishAgain(ending); }); });
  });

  const MatchResult result = ResultOf(ending);
  // Before the pay, because the banner of a reward makes way for whatever comes behind it.
  for (const int seat : {0, 1}) {
    // Whoever has just closed the game during the last playback still counts as ready.
    const bool isThere = At(seat).IsReady() && server.realtime.Find(At(seat).uid);
    // Whoever has won in a cup comes back to it, and sees it there.
    const bool isNews =
        setup.occasion == Occasion::Cup ? result.sides[seat].outcome != Outcome::Win : ending.pays;
    // In a cup, a draw or loss is posted even if the match doesn't pay. Elsewhere only a paying
    // match is.
    if (isNews && !isThere) PostOutcome(result.sides[seat], result.sides[1 - seat].player);
  }

  // Even if a listener or the pay fails, the match has to end for both players.
  const int xpBefore[] = {At(0).Xp(mode), At(1).Xp(mode)};
  std::array<ValueDictionary, 2> users;
  std::array<MatchPay, 2> pay;
  // If `Settle` fails after `PayMatch`, `pay` is already filled in. That is why the texts below
  // look at `failure` before they mention coins.
  const auto failure = server.Attempt([&] {
    if (!ending.pays) return;
    pay = PayMatch(result);
    users = Settle(result);
  });

  ValueList teams;
  // The uid is added here, so each team names its user even if nothing was paid.
  for (const int seat : {0, 1}) {
    users[seat]["user_uid"] = At(seat).uid;
    teams.Add(ValueDictionary{{"won", result.sides[seat].outcome == Outcome::Win},
                              {"score", ending.goals[seat]},
                              {"users", ValueList{users[seat]}}});
  }
  // A failed payment comes before the reason of the ending, and that before a draw's own text. If
  // seat 0 surrenders, he reads "match.surrendered.you" and seat 1 "match.surrendered.opponent". A
  // text about coins may follow, and the friendly text is used only if there is no other.
  for (const int seat : {0, 1}) {
    std::vector<std::string> texts;
    if (failure)
      texts = {"match.not_paid"};
    else if (!ending.message.empty())
      texts = {ending.message + (ending.gaveUp == std::array{true, true} ? ".both"
                                 : ending.gaveUp[seat]                   ? ".you"
                                                                         : ".opponent")};
    else if (result.sides[seat].outcome == Outcome::Draw && !setup.drawMessages[seat].empty())
      texts = {setup.drawMessages[seat]};
    // The result screen has a bar for the experience but nothing for the coins, so the message names them.
    if (!failure && pay[seat].coins > 0)
      texts.push_back(pay[seat].isHalved ? "match.paid_half" : "match.paid");
    if (texts.empty() && setup.friendly) texts = {"match.friendly"};
    std::string message;
    for (const std::string& text : texts)
      message += (message.empty() ? "" : " ") +
                 At(seat).Text(text, {{"name", At(1 - seat).Name()}, {"coins", pay[seat].coins}});
    SendFinished(seat, result, teams, message, xpBefore[seat]);
    // The match has ended properly, so the text for a lost one is cleared. `Open` sets none for a
    // cup.
    if (setup.occasion != Occasion::Cup) TellIfLost(At(seat), {});
    At(seat).End(Whereabouts::Match);
  }
  CloseRoom();
  if (setup.onEnd && setup.listener.Alive())
    Guarded([&] { server.database.Transact([&] { setup.onEnd(result); }); });
  // The table has to stay until the commit, because a rollback needs it for the retry. `matches`
  // is captured separately, since `Remove` may destroy this table.
  server.database.AfterCommit([&matches = server.Feature<Matches>(), this] { matches.Remove(this); });
}

// Runs in a transaction of its own, so that a failure such as a full disk is noticed here. The players are told about
// it, or they wouldn't know what they are waiting for.
void MatchTable::FinishAgain(const Ending& ending) {
  // `Finish` registers the next retry itself, so a lasting failure is tried again every 5 s.
  const auto failure = server.Attempt([&] { Finish(ending); });
  // The exchange lets the players hear of the failure only once, however many attempts follow.
  if (!failure || std::exchange(hasToldFailure, true)) return;
  for (const int seat : {0, 1}) At(seat).Push("Server.Message", {{"msg", failure->In(At(seat).Language())}});
}

void MatchTable::SendFinished(int seat, const MatchResult& result, const ValueList& teams,
                              const std::string& message, int xpBefore) const {
  const MatchSide &own = result.sides[seat], &other = result.sides[1 - seat];
  if (own.player.Computer()) return;
  // Without `takesCupOnDraw` there is no cup to win here. If it is 1, a draw gives the cup to seat
  // 1, and any other result to the winner.
  const bool wonCup = setup.takesCupOnDraw && (own.outcome == Outcome::Draw ? setup.takesCupOnDraw == seat
                                                                            : own.outcome == Outcome::Win);
  ValueDictionary finished{
      {"match", Description()},
      {"self_won", own.outcome == Outcome::Win},
      {"self_lost", own.outcome == Outcome::Loss},
      {"teams", ValueList{teams[seat], teams[1 - seat]}},  // he has seen himself on the left
      {"xp_progress", Joined(own.player.XpProgress(mode), {{"previous_xp", xpBefore}})},
      {"tracking", Joined(Tracking(), {{"match_duration", static_cast<int>(server.timers.Now() - began)},
                                       {"my_score", own.goals},
                                       {"opponent_score", other.goals},
                                       {"total_score", own.goals + other.goals},
                                       {"cup_won", wonCup}})}};
  if (!message.empty()) finished["message"] = message;
  Push(seat, "Match.GameFinished", Joined(std::move(finished), setup.finished));
  server.players.ShowResult(own.player);
}

void MatchTable::CloseRoom() {
  if (secondsOfRoomAfterEnd == 0) return server.rooms.Close(Uid());
  // Copies the players and the uid, and ties the timer to the server's lifetime, because the table
  // itself is removed once the end is committed.
  server.rooms.Open(Uid(), {.admit = [players = setup.players](const Player& player) {
                      if (!std::ranges::count(players, player)) Refuse("match.no_seat");
                    }});
  server.timers.After(secondsOfRoomAfterEnd, server.lifetime,
                      [&rooms = server.rooms, uid = Uid()] { rooms.Close(uid); });
}

Matches::Matches(GameServer& server) : server(server) {
  server.events.On<Started>([&server](const Started&) {
    // Tables live only in memory. A text still stored at the start therefore belongs to a match
    // that was cut off, and its player is told once.
    for (const Player& player : server.players.People()) {
      const Value text = player.Fact(TextIfLost);
      if (text.IsNull()) continue;
      TellIfLost(player, {});
      player.Post("Server.Message", {{"msg", text}});
    }
  });
  server.events.On<BeforeReady>([this](const BeforeReady& event) {
    if (const MatchTable* table = Of(event.player)) table->SendStart(table->SeatOf(event.player));
  });
  server.events.On<Disconnected>([this](const Disconnected& event) {
    if (MatchTable* table = Of(event.player)) table->OnAway(table->SeatOf(event.player));
  });
}

// All in one transaction: if the second player turns out to be busy, the first one's `Begin` is
// undone with it.
void Matches::Open(std::shared_ptr<MatchTable> opened) {
  server.database.Transact([&] {
    MatchTable* table = opened.get();
    for (const Player& player : table->setup.players) {
      if (Of(player)) Refuse("club.busy.match");
      if (table->setup.occasion != Occasion::Cup || player.Where() != Whereabouts::Cup)
        player.Begin(Whereabouts::Match);
    }
    for (const int seat : {0, 1}) {
      const Player& player = table->At(seat);
      if (!player.Computer() && table->setup.occasion != Occasion::Cup)
        TellIfLost(player, player.Text("match.lost", {{"name", table->At(1 - seat).Name()}}));
    }
    tables.push_back(opened);
    // The list isn't part of the database, so a rollback has to take the table out by hand.
    server.database.OnRollback([this, table] { Remove(table); });
    server.database.AfterCommit([this, opened, table] {
      // The match may already have ended within the same transaction, and then it needs no room.
      if (table->isOver) return;
      server.rooms.Open(table->Uid(), table->lifetime,
                        {.admit =
                             [table](const Player& player) {
                               if (table->SeatOf(player) < 0) Refuse("match.no_seat");
                             },
                         .left =
                             [table](const Player& player) {
                               if (const int seat = table->SeatOf(player); seat >= 0 && !table->isOver)
                                 table->OnAway(seat);
                             }});
    });
    for (const int seat : {0, 1}) {
      // The `BeforeReady` handler sends him the start.
      if (!table->At(seat).IsReady()) continue;  // he is told once he is ready
      table->At(seat).Push("Lineup.ForceLeaveEdit");
      table->SendStart(seat);
    }
    // Last, so that the start message goes out before anything the mode sends.
    table->Begin();
  });
}

// A computer is never found, so it can play several matches at once. Finished tables are skipped,
// which lets a player start a new match while the old table awaits its removal.
MatchTable* Matches::Of(const Player& player) const {
  for (const auto& table : tables)
    if (!table->isOver && table->SeatOf(player) >= 0 && !player.Computer()) return table.get();
  return nullptr;
}

void Matches::Remove(const MatchTable* table) {
  std::erase_if(tables, [&](const auto& other) { return other.get() == table; });
}

// A null `text` clears the fact.
void TellIfLost(const Player& player, const Value& text) { player.SetFact(TextIfLost, text); }

void DecideMatch(const Player& player, int ownGoals, int otherGoals) {
  MatchTable* table = player.Server().Feature<Matches>().Of(player);
  if (!table) throw std::logic_error("The player is in no match.");
  // The caller counts from the player's side, the table by seat: 2:0 for the player in seat 1
  // becomes {0, 2}.
  if (table->SeatOf(player) == 1) std::swap(ownGoals, otherGoals);
  player.Server().database.Transact([&] { table->Finish({.goals = {ownGoals, otherGoals}}); });
}

}  // namespace Backend
