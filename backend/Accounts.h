#pragma once

#include <optional>
#include <string>

#include "backend/club/Player.h"
#include "base/collections/Dictionary.h"

namespace Backend {

class Database;

// Which key opens which player. Keys and passwords are stored as hashes only.
class Accounts {
 public:
  explicit Accounts(GameServer& server);

  enum class Key {
    Device,    // the id of a guest's device, his only key
    Token,     // issued at each sign-in, for signing in the next time
    Login,     // the name of an account that was made on a web page
    Identity,  // the name of an account of the identity service
  };
  std::optional<Player> Find(Key kind, const std::string& key) const;
  std::optional<Player> FindAccount(const std::string& name) const;  // by `Login` or `Identity`
  void Give(const Player& player, Key kind, const std::string& key);
  void Take(Key kind, const std::string& key);

  Player CreateGuest(const std::string& device);
  // Makes the guest the account's player. His device alone no longer signs him in.
  Player Link(const Player& guest, Key kind, const std::string& account);
  // Moves the guest's cards and coins to the player and deletes the guest. Refuses a second merge on the same day.
  void Merge(const Player& guest, const Player& player);
  void Delete(const Player& player);
  // Ends his sessions and his realtime login, and changes his realtime password. Other devices can still sign in again
  // with their tokens.
  void SignOut(const Player& player);

  // An account has no password if it is older than passwords, or after `ForgetPassword`. It then takes the first one
  // that somebody signs in with.
  bool Register(const std::string& login, const std::string& password);  // false for a name that is taken
  bool HasPassword(const std::string& login) const;
  bool CheckPassword(const std::string& login, const std::string& password) const;
  void SetPassword(const std::string& login, const std::string& password);
  void ForgetPassword(const std::string& login);  // and signs its player out everywhere

  // The identity service's proof for the game server that somebody has signed in to the account.
  std::string Signature(const std::string& account, const std::string& time) const;

  // Gives the id by which later web requests name their player.
  std::string OpenSession(const Player& player);
  std::optional<Player> FindSession(const std::string& session) const;

 private:
  GameServer& server;
  Database& database;
  Dictionary<std::string, std::string> sessions;  // the players' uids by session id
  const std::string signingKey;  // a new one at each start, because signatures are used at once
};

}  // namespace Backend
