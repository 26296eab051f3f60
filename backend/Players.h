#pragma once

#include <optional>
#include <string>

#include "base/Value.h"

class Database;

// Somebody who plays on this server.
struct Player {
  std::string uid;
  std::string token;       // his password for the realtime half
  ValueDictionary record;  // what the features know of him; has to fit into JSON
};

class Players {
 public:
  explicit Players(Database& database);

  Player Create();  // a guest nobody knows yet
  std::optional<Player> Find(const std::string& uid) const;
  void Save(const Player& player);

 private:
  Database& database;
};
