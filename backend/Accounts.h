#pragma once

#include <optional>
#include <string>

#include "backend/club/Player.h"
#include "base/collections/Dictionary.h"

namespace Backend {

class Database;

// Who may play as whom. Of everything that a player proves himself with only hashes are kept.
class Accounts {
 public:
  explicit Accounts(GameServer& server);

  enum class Key {
    Device,    // a guest's only one
    Token,     // made at each sign-in, for the next one
    Login,     // the name of an account that was made on a web page
    Identity,  // the name of an account of the identity service
  };
  std::optional<Player> Find(Key kind, const std::string& key) const;
  std::optional<Player> FindAccount(const std::string& name) const;  // of either kind
  void Give(const Player& player, Key kind, const std::string& key);
  void Take(Key kind, const std::string& key);

  Player CreateGuest(const std::string& device);  // with a friendly name
  // The guest becomes the account's player: from now on his device alone doesn't let anybody in.
  Player Link(const Player& guest, Key kind, const std::string& account);
  // The guest's cards and coins become the player's, and the guest is deleted. Refuses a second one on the same day.
  void Merge(const Player& guest, const Player& player);
  void Delete(const Player& guest);
  // Ends his sessions, his realtime password and his login there. Another device signs in anew with its token.
  void SignOut(const Player& player);

  // Accounts of the identity service had no passwords at first. Such a one takes the first that it is opened with, and
  // so does one whose password was forgotten.
  bool Register(const std::string& login, const std::string& password);  // false for a name that is taken
  bool HasPassword(const std::string& login) const;
  bool CheckPassword(const std::string& login, const std::string& password) const;
  void SetPassword(const std::string& login, const std::string& password);
  void ForgetPassword(const std::string& login);

  // With this the identity service vouches to the game server for whoever has signed in there.
  std::string Signature(const std::string& account, const std::string& time) const;

  // For the requests that follow a sign-in: they name their player by this alone.
  std::string OpenSession(const Player& player);
  std::optional<Player> FindSession(const std::string& session) const;

 private:
  GameServer& server;
  Database& database;
  Dictionary<std::string, std::string> sessions;  // to the player's uid
  const std::string signingKey;                   // made anew at each start: signatures are used at once
};

}  // namespace Backend
