/*
 * Creates, finds and deletes players, and keeps in memory who is connected and what he is busy
 * with. `Move` and `Note` change that state, put it back on a rollback and call `Attend`, which at
 * the end of the transaction delivers waiting messages or deletes a player who has left. Welcomes
 * have to be registered before `Start`, which gives them to everybody who lacks them.
 */
#include "backend/club/Players.h"

#include "backend/GameServer.h"
#include "backend/Secrets.h"
#include "backend/catalogue/Names.h"
#include "backend/club/Popups.h"

namespace Backend {

Player Players::Create() {
  const Player player(server, RandomText(12));
  // One transaction, so that no account is stored without its welcomes.
  server.database.Transact([&] {
    server.database.Run("INSERT INTO players (uid, token, name, kind) VALUES (?, ?, ?, 'guest')",
                        {player.uid, RandomText(32), Catalogue::FriendlyName(server.random)});
    GiveWelcomes(player);
  });
  return player;
}

// Only marks the row, so that listeners and a running match can still read him. `Attend` deletes
// it once he is free and disconnected, or `Start` does if the server stops before that.
void Players::Remove(const Player& player) {
  server.database.Run("UPDATE players SET leaving = 1 WHERE uid = ?", {player.uid});
  server.events.Tell(Leaving{player});
  Attend(player);
}

std::optional<Player> Players::Find(const std::string& uid) const {
  if (!server.database.First("SELECT 1 FROM players WHERE uid = ?", {uid})) return {};
  return Player(server, uid);
}

std::vector<Player> Players::People() const {
  std::vector<Player> people;
  for (const auto& row :
       server.database.Run("SELECT uid FROM players WHERE kind != 'computer' ORDER BY rowid"))
    people.emplace_back(server, row.Text("uid"));
  return people;
}

std::vector<Player> Players::Connected() const {
  std::vector<Player> connected;
  for (const auto& [uid, visit] : visits) connected.emplace_back(server, uid);
  return connected;
}

// Draws again until the strength fits, so the catalogue needs at least one computer player of each
// strength that is asked for.
Player Players::ComputerByLot(Strength strength) const {
  while (true) {
    const ComputerPlayer& drawn = server.random.Pick(ComputerPlayers());
    if (drawn.strength == strength) return {server, drawn.uid};
  }
}

// The prefix keeps these keys apart from those of grants, which `Once` shares. A welcome that gets
// another name is given to everybody again.
void Players::Welcome(const std::string& name, std::function<void(const Player&)> give) {
  welcomes.emplace_back("welcome/" + name, std::move(give));
}

void Players::GiveWelcomes(const Player& player) {
  for (const auto& [key, give] : welcomes)
    if (player.Once(key)) give(player);
}

void Players::Start() {
  server.database.Run("DELETE FROM players WHERE leaving");
  for (const Player& player : People()) GiveWelcomes(player);
}

void Players::Connect(const Player& player, const std::string& language) {
  // A fresh visit forgets the readiness and world of an earlier connection. It must exist before
  // `PushUser`, which skips players who aren't connected.
  visits[player.uid] = {};
  server.database.Transact([&] {
    if (language != player.Language()) player.SetFact("language", language);
    player.PushUser();
    server.events.Tell(SignedIn{player});
  });
}

// `what` chooses the flag of the visit. The player must be connected, because `visits[…]` would
// otherwise create a visit for him.
void Players::Note(const Player& player, bool Visit::* what, bool now) {
  // `was` is read here, before the flag changes.
  server.database.OnRollback(
      [this, player, what, was = visits[player.uid].*what] { visits[player.uid].*what = was; });
  visits[player.uid].*what = now;
  Attend(player);
}

void Players::SetReady(const Player& player) { Note(player, &Visit::isReady, true); }

// Nothing needs attending to here: messages stay in the outbox until the client reports again and
// `SetReady` calls `Attend`.
void Players::ExpectReload(const Player& player) {
  if (player.IsReady()) visits[player.uid].isReady = visits[player.uid].readsResult = false;
}

bool Players::ReadsResult(const Player& player) const { return visits.Get(player.uid).readsResult; }

void Players::NoteResult(const Player& player, bool now) {
  if (!player.IsReady() || ReadsResult(player) == now) return;
  Note(player, &Visit::readsResult, now);
  server.events.Tell(WhereaboutsChanged{player});
}

void Players::EnterWorld(const Player& player, const std::string& world) { visits[player.uid].world = world; }

void Players::Disconnect(const Player& player) {
  // Removed first, so that listeners already see him as disconnected, and `Attend` can delete him
  // if he is leaving.
  visits.Remove(player.uid);
  server.database.Transact([&] {
    server.events.Tell(Disconnected{player});
    Attend(player);
  });
}

void Players::Move(const Player& player, Whereabouts where) {
  const auto set = [this, uid = player.uid](Whereabouts to) {
    whereabouts.Remove(uid);
    if (to != Whereabouts::Free) whereabouts[uid] = to;
  };
  server.database.Transact([&] {
    // `was` is captured before `set` runs. Registered first, it also restores his place if a
    // listener below fails.
    server.database.OnRollback([set, was = player.Where()] { set(was); });
    set(where);
    server.events.Tell(WhereaboutsChanged{player});
    Attend(player);
  });
}

bool Players::MayBeInterrupted(const Player& player) const {
  return player.IsReady() && player.IsFree() && !ReadsResult(player);
}

// Does what has waited for the player to be free. This runs at the end of the transaction, and once however often it
// was called.
void Players::Attend(const Player& player) {
  // A uid in `awaited` means that a run is already planned. Both the rollback and the run itself
  // must take it out, or later calls would do nothing.
  if (!awaited.insert(player.uid).second) return;
  server.database.OnRollback([this, player] { awaited.erase(player.uid); });
  server.database.BeforeCommit([this, &database = server.database, player] {
    awaited.erase(player.uid);
    // Nothing is lost for a busy player, because `Move` calls `Attend` again when he becomes free.
    if (!player.IsFree()) return;
    if (!player.IsConnected())  // after the commit, because others may still write about him before it
      database.AfterCommit([&database, player] {
        // The condition on `leaving` spares everybody who has merely disconnected.
        database.Run("DELETE FROM players WHERE uid = ? AND leaving", {player.uid});
      });
    if (!MayBeInterrupted(player)) return;
    for (const auto& row : database.Run("SELECT * FROM outbox WHERE player = ? ORDER BY place", {player.uid}))
      database.AfterCommit([this, player, row] { Deliver(player, row); });
  });
}

// Deletes the row only once its message has left the process. The client confirms nothing, so a server that is killed
// in between sends the message again: seeing a reward twice is better than never.
void Players::Deliver(const Player& player, const Database::Row& posted) {
  const std::int64_t place = posted.Long("place");
  ConnectedClient* const client = server.realtime.Find(player.uid);
  // The row stays until its message is sent, and another `Attend` may read it again before that.
  // `underway` stops the second sending. It belongs to the visit, so after a reconnection the
  // message can go out again.
  if (!client || !player.IsConnected() || !visits[player.uid].underway.insert(place).second) return;
  client->Send(posted.Text("command"), Wire::Decode(posted.Text("message")));
  NotePopup(player);
  client->WhenSent([this, &database = server.database, player, place] {
    // If he has reconnected since, the new visit may not know this place. The row then stays for
    // the new connection.
    if (!player.IsConnected() || !visits[player.uid].underway.erase(place)) return;
    database.WithoutWaiting([&] { database.Run("DELETE FROM outbox WHERE place = ?", {place}); });
  });
}

}  // namespace Backend
