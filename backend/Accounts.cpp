/*
 * Resolves device ids, tokens and account names to players through the keys table, and keeps
 * passwords in a table of their own under the lower-case login. Keys, passwords and the players'
 * tokens are rows, so they follow the database's transactions, while sessions live in memory and
 * end with the process. That is why SignOut drops sessions only after the commit. FindSession
 * resolves the ids that OpenSession has given out.
 */
#include "backend/Accounts.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>

#include <stdexcept>

#include "backend/GameServer.h"
#include "backend/Secrets.h"
#include "base/text/Case.h"
#include "core/services/IdentitySignature.h"
#include "engine/net/Base64.h"

namespace Backend {

namespace {

// Keys are random, or no secret like the names of accounts, so a plain hash is enough. Names ignore case.
std::string Hash(Accounts::Key kind, std::string key) {
  // Find, Give and Take all hash here, so "Anna" and "anna" reach the same row. Device ids and
  // tokens keep their case, because it can tell two of them apart.
  if (kind == Accounts::Key::Login || kind == Accounts::Key::Identity) key = ToLowerCase(key);
  return ToBase64(Sha256(key));
}

// People choose passwords that can be guessed, so each guess has to cost something.
std::string HashPassword(const std::string& password, const std::string& salt) {
  std::string hash(32, '\0');
  // scrypt needs about 128 * cost * blockSize bytes, here 128 * 16384 * 8 = 16 MiB, and fails
  // above the memory limit of 32 MiB. The passwords table doesn't record these numbers, so with
  // another cost, block size or lane count no stored password would match any more.
  constexpr std::uint64_t cost = 1 << 14, blockSize = 8, lanes = 1, memory = 32 << 20;
  if (!EVP_PBE_scrypt(password.data(), password.size(), reinterpret_cast<const unsigned char*>(salt.data()),
                      salt.size(), cost, blockSize, lanes, memory,
                      reinterpret_cast<unsigned char*>(hash.data()), hash.size())) {
    throw std::runtime_error("The system can't hash.");
  }
  return ToBase64(hash);
}

}  // namespace

Accounts::Accounts(GameServer& server)
    : server(server), database(server.database), signingKey(RandomText(66)) {}

std::optional<Player> Accounts::Find(Key kind, const std::string& key) const {
  const auto row = database.First("SELECT player FROM keys WHERE kind = ? AND hash = ?",
                                  {static_cast<int>(kind), Hash(kind, key)});
  return row ? server.players.Find(row->Text("player")) : std::nullopt;
}

// If both kinds have the name, the player of the Login key wins.
std::optional<Player> Accounts::FindAccount(const std::string& name) const {
  const auto player = Find(Key::Login, name);
  return player ? player : Find(Key::Identity, name);
}

// The number of the kind is what gets stored, so the enumerators of Key must keep their order, and
// a new one belongs at the end.
void Accounts::Give(const Player& player, Key kind, const std::string& key) {
  database.Run("INSERT OR REPLACE INTO keys VALUES (?, ?, ?)",
               {static_cast<int>(kind), Hash(kind, key), player.uid});
}

void Accounts::Take(Key kind, const std::string& key) {
  database.Run("DELETE FROM keys WHERE kind = ? AND hash = ?", {static_cast<int>(kind), Hash(kind, key)});
}

Player Accounts::CreateGuest(const std::string& device) {
  const Player guest = server.players.Create();
  Give(guest, Key::Device, device);
  return guest;
}

// The uid stays the same, so what is stored under it needs no moving and open sessions go on. The
// account's name is kept as a fact because the keys table has only its hash.
Player Accounts::Link(const Player& guest, Key kind, const std::string& account) {
  database.Run("UPDATE players SET kind = 'account' WHERE uid = ?", {guest.uid});
  database.Run("DELETE FROM keys WHERE kind = ? AND player = ?", {static_cast<int>(Key::Device), guest.uid});
  guest.SetFact("account", account);
  Give(guest, kind, account);
  return guest;
}

// Only once a day, or a player could collect the coins of any number of new guests.
void Accounts::Merge(const Player& guest, const Player& player) {
  if (!guest.IsGuest()) Refuse("Conflict");
  Goods goods{.coins = guest.Coins(), .key = "merge/" + server.timers.Today().Text()};
  // The goods list a card once per copy, so 3 copies of card 7 are added as 7, 7, 7.
  for (const auto& [card, copies] : guest.Cards()) goods.cards.insert(goods.cards.end(), copies, card);
  // Comes before the deletion, so a refused guest keeps his cards and coins.
  if (!player.Grant(goods)) Refuse("account.one_guest_a_day");
  if (player.Fact("emblem_layers").IsNull()) player.SetFact("emblem_layers", guest.Fact("emblem_layers"));
  // Listeners hear of the merge while the guest still exists, so this can't move below the
  // deletion.
  server.events.Tell(GuestMerged{guest, player});
  Delete(guest);
}

void Accounts::Delete(const Player& player) {
  database.Run("DELETE FROM keys WHERE player = ?", {player.uid});
  // Must precede the removal, as it updates the player's row. What it leaves for after the commit
  // needs only the uid.
  SignOut(player);
  server.players.Remove(player);
}

void Accounts::SignOut(const Player& player) {
  database.Run("UPDATE players SET token = ? WHERE uid = ?", {RandomText(32), player.uid});
  // A rollback couldn't bring back sessions, so they end only once the new token is saved. The uid
  // is copied because the caller's player may be gone by then.
  database.AfterCommit([&server = server, &sessions = sessions, uid = player.uid] {
    sessions = sessions.FindAll([&](const std::string&, const std::string& owner) { return owner != uid; });
    server.realtime.LogOut(uid);
  });
}

bool Accounts::Register(const std::string& login, const std::string& password) {
  // The first check finds names that have a password but no player yet, the second finds accounts
  // without a password.
  if (HasPassword(login) || FindAccount(login)) return false;
  SetPassword(login, password);
  return true;
}

bool Accounts::HasPassword(const std::string& login) const {
  return database.First("SELECT 1 FROM passwords WHERE login = ?", {ToLowerCase(login)}).has_value();
}

void Accounts::SetPassword(const std::string& login, const std::string& password) {
  // A new salt for each password gives equal passwords different hashes. It is stored beside the
  // hash because CheckPassword has to repeat the calculation with it.
  const std::string salt = RandomText(16);
  database.Run("INSERT OR REPLACE INTO passwords VALUES (?, ?, ?)",
               {ToLowerCase(login), salt, HashPassword(password, salt)});
}

void Accounts::ForgetPassword(const std::string& login) {
  database.Run("DELETE FROM passwords WHERE login = ?", {ToLowerCase(login)});
  const auto player = FindAccount(login);
  if (!player) return;
  // SignOut leaves the tokens alone, so without this line other devices could still sign in
  // without the password.
  database.Run("DELETE FROM keys WHERE kind = ? AND player = ?", {static_cast<int>(Key::Token), player->uid});
  SignOut(*player);
}

bool Accounts::CheckPassword(const std::string& login, const std::string& password) const {
  const auto row = database.First("SELECT salt, hash FROM passwords WHERE login = ?", {ToLowerCase(login)});
  if (!row) return false;
  const std::string known = row->Text("hash");
  const std::string given = HashPassword(password, row->Text("salt"));
  // CRYPTO_memcmp takes equally long wherever the first difference lies, so the time doesn't tell
  // how much of the hash matched. It reads the same length from both sides, hence the check of the
  // sizes first.
  return known.size() == given.size() && CRYPTO_memcmp(known.data(), given.data(), known.size()) == 0;
}

std::string Accounts::Signature(const std::string& account, const std::string& time) const {
  return Core::Services::IdentitySignature(signingKey, account, time);
}

std::string Accounts::OpenSession(const Player& player) {
  // Earlier sessions of the player stay open, so several devices or pages can be signed in side by
  // side.
  const std::string session = RandomText(32);
  sessions[session] = player.uid;
  return session;
}

std::optional<Player> Accounts::FindSession(const std::string& session) const {
  const std::string* uid = sessions.Find(session);
  return uid ? server.players.Find(*uid) : std::nullopt;
}

}  // namespace Backend
