#include <atomic>
#include <csignal>
#include <cstdio>
#include <exception>
#include <filesystem>
#include <string_view>

#include <sys/stat.h>

#include "backend/GameServer.h"
#include "engine/runtime/Runtime.h"

// The local game server as a program of its own: `server --settings FILE --data FOLDER`. It says "ready" once it
// listens, and ends when it is asked to.

namespace {

std::atomic<bool> asked = false;

int Serve(const GameServerOptions& options) {
  umask(077);  // players' tokens and the server's key concern nobody else
  std::filesystem::create_directories(options.data);
  Runtime runtime;
  runtime.SetTargetFrameRate(250);  // an answer waits 4 ms at most
  GameServer server(runtime, options);
  runtime.On(FrameStep::Update, [&runtime] {
    if (asked) runtime.Quit();
  });
  std::puts("ready");
  std::fflush(stdout);
  return runtime.Run();
}

}  // namespace

int main(int count, char** arguments) {
  GameServerOptions options;
  for (int i = 1; i + 1 < count; i += 2) {
    if (arguments[i] == std::string_view("--settings")) options.settings = arguments[i + 1];
    if (arguments[i] == std::string_view("--data")) options.data = arguments[i + 1];
  }
  if (options.data.empty() || options.settings.empty()) {
    std::fprintf(stderr, "usage: server --settings FILE --data FOLDER\n");
    return 2;
  }
  std::signal(SIGTERM, [](int) { asked = true; });
  std::signal(SIGINT, [](int) { asked = true; });
  try {
    return Serve(options);
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
