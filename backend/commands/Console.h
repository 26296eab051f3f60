#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "backend/club/Player.h"

namespace Backend {

// What an admin can type. A command changes only the asking player or an account's password, reaches no shell, SQL or
// file, and prints no token. Its line in the list is the text "console.help." + its name.
//
//   server.Feature<Console>().Add("coins", [](const Player& player, const Console::Words& words) {
//     player.Grant({.coins = Console::Amount(words)});
//     return std::to_string(player.Coins());
//   });
class Console {
 public:
  using Words = std::vector<std::string>;  // the words after the command's name
  using Command = std::function<std::string(const Player&, const Words&)>;

  explicit Console(GameServer&) {}
  void Add(const std::string& name, Command command) { commands[name] = std::move(command); }
  std::string Run(const Player& player, const std::string& line) const;  // an empty line lists the commands

  static int Amount(const Words& words);  // refuses all but one whole number above 0

 private:
  std::map<std::string, Command> commands;
};

}  // namespace Backend
