#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cmath>
#include <csignal>
#include <cstdio>
#include <exception>
#include <filesystem>
#include <map>
#include <string_view>

#include "backend/GameServer.h"
#include "backend/commands/cups/Cups.h"
#include "backend/commands/match/MatchTable.h"
#include "engine/device/Files.h"
#include "engine/device/FolderCheck.h"
#include "engine/runtime/Runtime.h"

// The local game server as a program of its own: `server --settings FILE --data FOLDER [--games FILE] [--admin
// ACCOUNT]`. It prints "ready" once it listens, and ends on SIGTERM. With `--games` it also ends by itself once no
// match or cup keeps a player and nobody holds a lock on that file. Each running game holds one, which the system
// releases however the game ends.

namespace {

using namespace Backend;

// Frames a second. Whatever arrives wakes the server at once, so only timers need more than the slowest rate.
constexpr double Slowest = 4, Fastest = 250;
constexpr char Usage[] = "Usage: server --settings FILE --data FOLDER [--games FILE] [--admin ACCOUNT]\n";

std::atomic<bool> asked = false;

class LockFile {
 public:
  explicit LockFile(const std::string& path) : file(open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600)) {
    if (file < 0) throw std::runtime_error("The server can't open " + path);
  }
  LockFile(const LockFile&) = delete;
  ~LockFile() { close(file); }
  bool TryToTake() const { return flock(file, LOCK_EX | LOCK_NB) == 0; }  // until this object ends

 private:
  int file;
};

// Makes the checkout the current folder, because texts and pages are read from it. The given paths become absolute
// first.
void EnterCheckout(std::initializer_list<std::string*> paths) {
  for (std::string* path : paths)
    if (!path->empty()) *path = std::filesystem::absolute(*path);
  const std::string checkout = Files::FolderAboveProgram("backend/texts");
  if (checkout.empty()) throw std::runtime_error("The server finds no folder backend/texts above itself.");
  std::filesystem::current_path(checkout);
}

int Serve(const GameServerOptions& options, const std::string& gamesFile) {
  umask(077);  // players' tokens and the server's key concern nobody else
  if (const auto trouble = FolderTrouble::Find(options.data))
    throw std::runtime_error("The game can't save in " + options.data + ": " + trouble->reason + ".");
  // Released last, so a game that starts while the server ends finds the data folder free.
  std::optional<LockFile> games;
  if (!gamesFile.empty()) games.emplace(gamesFile);
  const LockFile folder(options.data + "/server.lock");
  if (!folder.TryToTake()) throw std::runtime_error("Another server is running on " + options.data + ".");

  Runtime runtime;
  GameServer server(runtime, options);
  runtime.On(FrameStep::EndOfFrame, runtime.lifetime, [&] {
    // Waits for matches and cups to end. A player who has left his may come back, and if he doesn't, it ends by itself
    // soon.
    const bool isIdle = server.Feature<Matches>().Count() == 0 && !server.Feature<Cups>().HoldAPerson();
    if (asked || (games && isIdle && games->TryToTake())) runtime.Quit();
    const double rate = 1 / std::max(server.timers.SecondsToNext(), 1 / Fastest);
    runtime.SetTargetFrameRate(static_cast<int>(std::ceil(std::max(rate, Slowest))));
  });
  std::puts("ready");
  std::fflush(stdout);
  return runtime.Run();
}

}  // namespace

int main(int count, char** arguments) {
  GameServerOptions options;
  std::string games;
  const std::map<std::string_view, std::string*> values{{"--settings", &options.settings},
                                                        {"--data", &options.data},
                                                        {"--games", &games},
                                                        {"--admin", &options.admin}};
  for (int i = 1; i < count; i += 2) {
    const auto value = values.find(arguments[i]);
    if (value == values.end() || i + 1 == count) {
      std::fprintf(stderr, "%s: there is no such option, or what belongs to it is missing.\n%s", arguments[i],
                   Usage);
      return 2;
    }
    *value->second = arguments[i + 1];
  }
  if (options.data.empty() || options.settings.empty()) {
    std::fputs(Usage, stderr);
    return 2;
  }
  std::signal(SIGTERM, [](int) { asked = true; });
  std::signal(SIGINT, [](int) { asked = true; });
  try {
    EnterCheckout({&options.settings, &options.data, &games});
    return Serve(options, games);
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
