#pragma once

#include <algorithm>
#include <map>
#include <memory>

#include "backend/commands/cups/CupTable.h"

namespace Backend {

// The lobbies, the reminders and the cups that are under way: `server.Feature<Cups>()`.
//
// A cup gets its `CupTable` only when somebody is shown that it is open, and the timetable is checked only while there
// is a table or a player who watches the list.
class Cups {
 public:
  explicit Cups(GameServer& server);
  int Count() const { return static_cast<int>(tables.size()); }
  bool HoldAPerson() const {  // who may come back, like one who has left his match
    return std::ranges::any_of(tables, [](const auto& entry) { return entry.second->HoldsAPerson(); });
  }

 private:
  // What a client was last told about a cup. It is told again when this changes.
  struct Sign {
    bool isOpen;
    int entrants;
    bool operator==(const Sign&) const = default;
  };
  using Signs = std::map<std::string, Sign>;  // by cup

  void AddLobby(const Rules::CupLobby& lobby);
  void AddReminders();
  void AddTables();

  void Tick();
  void KeepTicking();
  Sign Watch(const Rules::Fixture& fixture);
  void TellLobby(const Player& player, const Rules::CupLobby& lobby, bool isFirst);
  void TellReminders(const Player& player, bool always);
  CupTable* TableOf(const Player& player) const;

  GameServer& server;
  std::map<std::string, std::unique_ptr<CupTable>> tables;  // by cup
  std::map<std::string, Signs> listed, reminded;            // by player
  Timer tick;
};

}  // namespace Backend
