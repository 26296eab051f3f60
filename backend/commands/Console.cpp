/*
 * Lets one configured account type commands in the client. `Server.Command` checks that the player
 * is the admin and hands the line to `Run`, which finds the command by its first word and returns
 * its output as text. `Run` itself checks no rights, so another caller must do that first.
 */
#include "backend/commands/Console.h"

#include <charconv>
#include <iterator>
#include <sstream>

#include "backend/GameServer.h"

namespace Backend {

namespace {

bool IsAdmin(const Player& player) {
  const GameServer& server = player.Server();
  // Without the test for an empty name, a server with no admin configured would still look up an
  // account.
  return !server.admin.empty() && player == server.accounts.FindAccount(server.admin);
}

std::string Describe(const Player& player) {
  return player.Text("console.me", {{"name", player.Name()},
                                    {"uid", player.uid},
                                    {"coins", player.Coins()},
                                    {"cards", static_cast<int>(player.Cards().size())},
                                    {"classic_level", player.Level(Mode::Classic)},
                                    {"classic_xp", player.Xp(Mode::Classic)},
                                    {"h2h_level", player.Level(Mode::HeadToHead)},
                                    {"h2h_xp", player.Xp(Mode::HeadToHead)}});
}

}  // namespace

std::string Console::Run(const Player& player, const std::string& line) const {
  std::istringstream stream(line);
  std::string name;
  if (!(stream >> name)) {
    std::string list = player.Text("console.commands");
    for (const auto& [known, command] : commands) list += "\n" + player.Text("console.help." + known);
    return list;
  }
  const auto found = commands.find(name);
  if (found == commands.end()) Refuse("console.unknown", name);
  // The stream has already given up the name, so the rest splits at white space into the command's
  // words.
  return found->second(player, Words(std::istream_iterator<std::string>(stream), {}));
}

int Console::Amount(const Words& words) {
  if (words.size() != 1) Refuse("console.needs_amount");
  int amount = 0;
  const char* end = words[0].data() + words[0].size();
  // "12x" stops before the end, and "+5" isn't read at all, so both are refused. A number too
  // large for an int is read to its end but leaves `amount` at 0, which the second test refuses
  // together with "-5".
  if (std::from_chars(words[0].data(), end, amount).ptr != end || amount <= 0) Refuse("console.needs_amount");
  return amount;
}

void AddConsole(GameServer& server) {
  Console& console = server.Feature<Console>();
  console.Add("me", [](const Player& player, const Console::Words&) { return Describe(player); });
  console.Add("xp", [](const Player& player, const Console::Words& words) {
    player.Grant({.classicXp = Console::Amount(words)});
    return Describe(player);
  });
  // Only removes the password. A new one, typed here, would appear in the log and on the screen.
  console.Add("password", [](const Player& player, const Console::Words& words) {
    std::string account;
    // Account names may contain spaces: the words "red" and "fox" become "red fox".
    for (const std::string& word : words) account += (account.empty() ? "" : " ") + word;
    Accounts& accounts = player.Server().accounts;
    if (!accounts.FindAccount(account)) Refuse("account.unknown", account);
    accounts.ForgetPassword(account);
    return player.Text("console.password", {{"account", account}});
  });

  server.events.On<DescribingUser>([](const DescribingUser& event) {
    if (IsAdmin(event.player)) event.user["admin"] = true;
  });
  // Keeps a reference to the console, which therefore has to live as long as this command.
  server.On("Server.Command", [&console](Call& call) {
    if (!IsAdmin(call.player)) Refuse("console.no_admin");
    call.Answer({{"output", console.Run(call.player, call.Text("command", ""))}});
  });
}

}  // namespace Backend
