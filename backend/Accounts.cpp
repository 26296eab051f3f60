#include "backend/Accounts.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>

#include <stdexcept>

#include "backend/Database.h"
#include "backend/Secrets.h"
#include "backend/catalogue/Names.h"
#include "base/text/Case.h"

namespace {

// Keys are random or, like the names of accounts, no secret, so a plain hash is enough. Names may be written large or
// small.
std::string Hash(Accounts::Key kind, std::string key) {
  if (kind == Accounts::Key::Login || kind == Accounts::Key::Identity) key = ToLowerCase(key);
  std::string hash(EVP_MAX_MD_SIZE, '\0');
  unsigned size = 0;
  if (!EVP_Digest(key.data(), key.size(), reinterpret_cast<unsigned char*>(hash.data()), &size, EVP_sha256(),
                  nullptr))
    throw std::runtime_error("The system can't hash.");
  hash.resize(size);
  return ToBase64(hash);
}

// People choose passwords that can be guessed, so each guess has to cost something.
std::string HashPassword(const std::string& password, const std::string& salt) {
  std::string hash(32, '\0');
  constexpr std::uint64_t cost = 1 << 14, blockSize = 8, lanes = 1, memory = 32 << 20;
  if (!EVP_PBE_scrypt(password.data(), password.size(), reinterpret_cast<const unsigned char*>(salt.data()),
                      salt.size(), cost, blockSize, lanes, memory,
                      reinterpret_cast<unsigned char*>(hash.data()), hash.size())) {
    throw std::runtime_error("The system can't hash.");
  }
  return ToBase64(hash);
}

}  // namespace

Accounts::Accounts(Database& database, Players& players) : database(database), players(players) {
  database.Run(
      "CREATE TABLE IF NOT EXISTS keys (kind INTEGER, hash TEXT, player TEXT NOT NULL, PRIMARY KEY (kind, "
      "hash))");
  database.Run(
      "CREATE TABLE IF NOT EXISTS passwords (login TEXT PRIMARY KEY, salt TEXT NOT NULL, hash TEXT NOT "
      "NULL)");
}

std::optional<Player> Accounts::Find(Key kind, const std::string& key) const {
  const auto rows = database.Run("SELECT player FROM keys WHERE kind = ? AND hash = ?",
                                 {static_cast<int>(kind), Hash(kind, key)});
  return rows.IsEmpty() ? std::nullopt : players.Find(rows[0].At("player").As<std::string>());
}

void Accounts::Give(const Player& player, Key kind, const std::string& key) {
  database.Run("INSERT OR REPLACE INTO keys VALUES (?, ?, ?)",
               {static_cast<int>(kind), Hash(kind, key), player.uid});
}

void Accounts::Take(Key kind, const std::string& key) {
  database.Run("DELETE FROM keys WHERE kind = ? AND hash = ?", {static_cast<int>(kind), Hash(kind, key)});
}

void Accounts::TakeAll(const Player& player, Key kind) {
  database.Run("DELETE FROM keys WHERE kind = ? AND player = ?", {static_cast<int>(kind), player.uid});
}

Player Accounts::CreateGuest(const std::string& device) {
  Player guest = players.Create();
  guest.record["label"] = Backend::Catalogue::FriendlyName();
  guest.record["guest"] = true;
  players.Save(guest);
  Give(guest, Key::Device, device);
  return guest;
}

Player Accounts::Link(Player guest, Key kind, const std::string& account) {
  guest.record["guest"] = false;
  guest.record["account"] = account;
  players.Save(guest);
  Give(guest, kind, account);
  TakeAll(guest, Key::Device);
  return guest;
}

Player Accounts::Merge(const Player& guest, Player player) {
  for (const auto& [name, value] : guest.record) {
    if (!player.record.Has(name)) player.record[name] = value;
  }
  players.Save(player);
  TakeAll(guest, Key::Device);
  TakeAll(guest, Key::Token);
  return player;
}

bool Accounts::Register(const std::string& login, const std::string& password) {
  const std::string name = ToLowerCase(login), salt = RandomText(16);
  if (!database.Run("SELECT 1 FROM passwords WHERE login = ?", {name}).IsEmpty()) return false;
  database.Run("INSERT INTO passwords VALUES (?, ?, ?)", {name, salt, HashPassword(password, salt)});
  return true;
}

bool Accounts::CheckPassword(const std::string& login, const std::string& password) const {
  const auto rows = database.Run("SELECT salt, hash FROM passwords WHERE login = ?", {ToLowerCase(login)});
  if (rows.IsEmpty()) return false;
  const auto& known = rows[0].At("hash").As<std::string>();
  const std::string given = HashPassword(password, rows[0].At("salt").As<std::string>());
  return known.size() == given.size() && CRYPTO_memcmp(known.data(), given.data(), known.size()) == 0;
}

std::string Accounts::OpenSession(const Player& player) {
  const std::string session = RandomText(32);
  sessions[session] = player.uid;
  return session;
}

std::optional<Player> Accounts::FindSession(const std::string& session) const {
  const std::string* uid = sessions.Find(session);
  return uid ? players.Find(*uid) : std::nullopt;
}
