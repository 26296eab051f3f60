/*
 * Keeps cup lobbies, reminders and running cups in step with the timetable. Entering a lobby,
 * asking about reminders or becoming ready leads to `Watch`, which creates a table for a cup that
 * is open. From then on one timer drives everything: each tick first moves the tables on and drops
 * those that are done, then compares what players were last told with the present state and sends
 * them the difference. `tables`, `listed` and `reminded` also decide whether the timer goes on, so
 * whatever adds to them has to be followed by `KeepTicking`.
 */
#include "backend/commands/cups/Cups.h"

#include <algorithm>

#include "backend/GameServer.h"
#include "backend/commands/Lineups.h"
#include "backend/commands/cups/CupMessages.h"
#include "backend/commands/cups/CupPrizes.h"
#include "backend/commands/match/MatchTable.h"

namespace Backend {

using Rules::CupLobbies;
using Rules::CupLobby;
using Rules::Fixture;

namespace {

// A reminder for a cup that starts at second 1000 is still listed at 1029 and deleted at 1030.
constexpr int SecondsOfReminderAfterStart = 30;

void DescribeLobbies(const DescribingConfig& event) {
  const Player& player = event.player;
  ValueList lobbies;
  for (const CupLobby& lobby : CupLobbies()) {
    const bool canPlay = MayEnter(player, lobby);
    for (const auto& kind : lobby.kinds) OfferCardSum(event.config, kind.restriction);
    lobbies.Add(ValueDictionary{{"room_name", lobby.room},
                                {"game_type", "unlimited"},
                                {"can_play", canPlay},
                                {"cant_play_reason", canPlay ? "" : player.Text("cups.for_winners")},
                                {"title", player.Text("cups.title_" + lobby.room)},
                                {"info", player.Text("cups.info_" + lobby.room)},
                                {"style", lobby.style}});
  }
  event.config["cups"] = std::move(lobbies);
  event.config["cup_join_minutes"] = Rules::CupJoinMinutes;
}

void OnSummary(Call& call) {
  const std::int64_t now = call.server.timers.Now();
  ValueList starts;
  for (const CupLobby& lobby : CupLobbies())
    starts.Add(ValueDictionary{{"room_name", lobby.room},
                               {"next_in_sec", static_cast<int>(lobby.Next(now).start - now)}});
  call.Answer({{"next_cup_starts", std::move(starts)}});
}

// Deletes nothing if there is no such reminder, so callers needn't check first.
void Forget(const Player& player, const std::string& cup) {
  player.Server().database.Run("DELETE FROM cup_reminders WHERE player = ? AND cup = ?", {player.uid, cup});
}

// Requests about reminders are never refused, because the client waits for the summary and doesn't expect an error.
std::string CupOf(const Call& call) { return call.request.Get("cup_uid").TextOr(""); }

}  // namespace

Cups::Cups(GameServer& server) : server(server) {
  for (const CupLobby& lobby : CupLobbies()) AddLobby(lobby);
  AddReminders();
  AddTables();
}

void Cups::AddLobby(const CupLobby& lobby) {
  // Both handlers keep a reference to the lobby and run long after this method has returned, so
  // the list behind `CupLobbies` has to outlive the rooms.
  const auto admit = [&lobby](const Player& player) {
    if (!MayEnter(player, lobby)) Refuse("cups.for_winners");
  };
  const auto joined = [this, &lobby](const Player& player) {
    TellLobby(player, lobby, true);
    const auto lineup = PlayedLineup(player);
    player.Push("CupsLobby.UserRelatedInfo", {{"lineup_card_sum", lineup ? lineup->CardSum() : 0},
                                              {"elo_score", Rating(player, Mode::Classic)},
                                              {"can_challenge", player.IsFree()}});
  };
  // Leaving drops what he was told. Otherwise his entry would keep the timer running after the
  // last lobby has emptied.
  server.rooms.Open(lobby.room, {admit, joined, [this](const Player& player) { listed.erase(player.uid); }});
}

void Cups::AddReminders() {
  server.database.Tables("cup_reminders", {R"(CREATE TABLE cup_reminders (
      player TEXT NOT NULL REFERENCES players ON DELETE CASCADE,
      cup TEXT NOT NULL,
      PRIMARY KEY (player, cup)) STRICT)"});
  server.On("Cups.Reminder.Summary", [this](Call& call) { TellReminders(call.player, true); });
  server.On("Cups.Reminder.Add", [this](Call& call) {
    const std::int64_t now = server.timers.Now();
    const auto fixture = Fixture::Find(CupOf(call));
    // A cup that has begun, isn't listed now or is closed to him is passed over silently, and the
    // summary below shows that nothing was added. Adding the same cup twice leaves one row.
    if (fixture && fixture->start > now && std::ranges::count(fixture->lobby->Listed(now), *fixture) &&
        MayEnter(call.player, *fixture->lobby))
      server.database.Run("INSERT OR IGNORE INTO cup_reminders VALUES (?, ?)",
                          {call.player.uid, fixture->Uid()});
    TellReminders(call.player, true);
  });
  server.On("Cups.Reminder.Remove", [this](Call& call) {
    Forget(call.player, CupOf(call));
    TellReminders(call.player, true);
  });
  // His reminder has done its work once he has joined. If he had none, the signs stay as they were
  // and nothing is sent.
  server.events.On<CupJoined>([this](const CupJoined& event) {
    Forget(event.player, event.fixture.Uid());
    TellReminders(event.player, false);
  });
  // Disconnecting erases his signs, so after the next sign-in any reminder he still has counts as
  // a change and is sent. Without reminders he gets no message.
  server.events.On<AfterReady>([this](const AfterReady& event) { TellReminders(event.player, false); });
  server.events.On<Disconnected>([this](const Disconnected& event) { reminded.erase(event.player.uid); });
}

void Cups::AddTables() {
  server.On("Cup.Surrender", [this](Call& call) {
    CupTable* table = TableOf(call.player);
    if (!table || call.Text("scope") != "cup_" + table->fixture.Uid()) Refuse("cups.not_in");
    call.Answer();
    table->Surrender(call.player);
  });
  // Asks every table rather than `TableOf`, which finds only a cup he is still in: a player who is
  // out may still be waiting for his release.
  server.events.On<Disconnected>([this](const Disconnected& event) {
    for (const auto& [uid, table] : tables) table->Release(event.player);
  });
  // Somebody whose match is still going on is left out here. The others who are still in a cup are
  // told which one to return to.
  server.events.On<BeforeReady>([this](const BeforeReady& event) {
    const CupTable* table = TableOf(event.player);
    if (!table || server.Feature<Matches>().Of(event.player)) return;
    event.player.Push("Cup.Continue",
                      {{"cup_uid", table->fixture.Uid()},
                       {"cup", CupMessages::Cup(table->fixture, table->Count(), event.player)}});
  });
}

// Null also for a player who sits in the room of a cup that hasn't begun, because `Holds` is false
// until then.
CupTable* Cups::TableOf(const Player& player) const {
  for (const auto& [uid, table] : tables)
    if (table->Holds(player)) return table.get();
  return nullptr;
}

// Ticks just after each full second, because that is when cups open and begin.
void Cups::KeepTicking() {
  if (tick.IsRunning() || (tables.empty() && listed.empty() && reminded.empty())) return;
  // With 250 ms left of the current second this waits 0.251 s. The extra millisecond keeps the
  // tick from falling just before the boundary, where `Now` would still give the old second.
  const int millis = CupMessages::MillisUntil(server.timers.Now() + 1);
  tick = server.timers.After((millis + 1) / 1000.0, [this] { Tick(); });
}

void Cups::Tick() {
  KeepTicking();  // first, so that a failure below doesn't stop all cups
  // Each table has its own `Attempt`, so one that fails doesn't hold up the rest, and it is still
  // asked whether it is done. The tables move on before anybody is told, so that the messages
  // below carry the new counts.
  std::erase_if(tables, [this](const auto& entry) {
    server.Attempt([&] { entry.second->FollowCalendar(); });
    if (!entry.second->IsDone()) return false;
    server.rooms.Close(entry.first);
    return true;
  });
  for (const CupLobby& lobby : CupLobbies())
    for (const Player& player : server.rooms.Members(lobby.room)) TellLobby(player, lobby, false);
  for (const Player& player : server.players.Connected())
    if (reminded.contains(player.uid)) TellReminders(player, false);
}

// Also creates the table of an open cup, because a player who is shown it can join.
Cups::Sign Cups::Watch(const Fixture& fixture) {
  const std::int64_t now = server.timers.Now();
  // A cup that isn't open has no count to ask for: it shows 0 entrants before its start and a full
  // field afterwards.
  if (!fixture.IsOpen(now)) return {false, now < fixture.start ? 0 : Rules::Cup::Places};
  auto& table = tables[fixture.Uid()];
  if (!table) {
    table = std::make_unique<CupTable>(server, fixture);
    // Catches up at once, so that the first count already includes the computer players who are
    // due by now.
    table->FollowCalendar();
  }
  return {true, table->Count()};
}

void Cups::TellLobby(const Player& player, const CupLobby& lobby, bool isFirst) {
  // Takes out the old signs and builds new ones. Each listed cup is extracted from `before`, so
  // what remains there at the end has left the list and goes into "remove". A cup that went from 5
  // to 6 entrants is sent again, an unchanged one only on the first call.
  Signs before = std::exchange(listed[player.uid], {});
  ValueList changed;
  for (const Fixture& fixture : lobby.Listed(server.timers.Now())) {
    const Sign sign = listed[player.uid][fixture.Uid()] = Watch(fixture);
    const auto told = before.extract(fixture.Uid());
    if (isFirst || !told || told.mapped() != sign)
      changed.Add(CupMessages::Cup(fixture, sign.entrants, player));
  }
  std::vector<std::string> gone;
  for (const auto& [uid, sign] : before) gone.push_back(uid);

  ValueDictionary message;
  if (!changed.IsEmpty()) message[isFirst ? "init" : "update"] = std::move(changed);
  if (!gone.empty()) message["remove"] = std::move(gone);
  if (!message.IsEmpty()) player.Push("CupsLobby.Cups", std::move(message));
  KeepTicking();
}

// Unless `always` is set, sends the reminders only if a cup has opened, begun or ended.
void Cups::TellReminders(const Player& player, bool always) {
  const std::int64_t now = server.timers.Now();
  std::vector<Fixture> fixtures;
  Signs signs;
  for (const auto& row :
       server.database.Run("SELECT cup FROM cup_reminders WHERE player = ?", {player.uid})) {
    const auto fixture = Fixture::Find(row.Text("cup"));
    // A start beyond the lobby's list was chosen while the clock was ahead.
    if (!fixture || now >= fixture->start + SecondsOfReminderAfterStart ||
        fixture->start > now + fixture->lobby->secondsListed) {
      Forget(player, row.Text("cup"));
      continue;
    }
    fixtures.push_back(*fixture);
    // Leaves the entrants at 0, so that somebody joining doesn't count as a change. Only opening,
    // beginning or a reminder coming or going does.
    signs[fixture->Uid()] = {Watch(*fixture).isOpen};
  }
  // Stores the new signs and compares the old ones with them, even when `always` is set, so that
  // the next tick doesn't repeat this message.
  const bool hasChanged = std::exchange(reminded[player.uid], signs) != signs;
  // An empty entry would keep the timer running for nothing.
  if (signs.empty()) reminded.erase(player.uid);
  KeepTicking();
  if (!always && !hasChanged) return;
  ValueList cups;
  // Asks `Watch` again because the signs above don't hold the real number of entrants.
  for (const Fixture& fixture : fixtures)
    cups.Add(CupMessages::Cup(fixture, Watch(fixture).entrants, player));
  player.Push("Cups.Reminder.Summary", {{"cups", std::move(cups)}});
}

void AddCups(GameServer& server) {
  AddCupPrizes(server);
  server.events.On<DescribingConfig>(DescribeLobbies);
  server.On("Cups.Summary", OnSummary);
  // Called for its effect: the constructor opens the lobby rooms and registers the handlers for
  // reminders and tables.
  server.Feature<Cups>();
}

}  // namespace Backend
