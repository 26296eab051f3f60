/*
 * Hands addresses and shared files to other programs and finds out whether that worked.
 * `OpenAddress` and `Share` build a command and pass it to `launch`, which leads to `Start` unless
 * the runtime is headless. `Start` notes each running child, and `Reap` collects the ended ones
 * during the Routines step. A start that fails, or an opener that soon ends with an error, comes
 * to `TellFailure`, which looks up the fallback by the opened text.
 */
#include "engine/device/Desktop.h"

#include <glib.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <fstream>

#include "base/Json.h"
#include "base/Log.h"
#include "base/text/Case.h"
#include "engine/device/Files.h"
#include "engine/device/Settings.h"
#include "engine/runtime/Runtime.h"

namespace {

constexpr const char* Opener = "xdg-open";

// The scheme in lower case, empty when the address has none.
std::string SchemeOf(const std::string& address) {
  const auto colon = address.find(':');
  return colon == std::string::npos ? "" : ToLowerCase(address.substr(0, colon));
}

}  // namespace

bool Desktop::MayOpen(const std::string& address) {
  // The unsigned type matters: as a signed char, each byte of a non-ASCII UTF-8 character would be
  // negative and count as a control character.
  if (std::any_of(address.begin(), address.end(), [](unsigned char c) { return c < ' ' || c == 0x7f; }))
    return false;
  const std::string scheme = SchemeOf(address);
  const auto rest = address.substr(std::min(address.size(), scheme.size() + 1));
  if (scheme == "mailto") return !rest.empty();
  return (scheme == "http" || scheme == "https") && rest.starts_with("//") && rest.size() > 2 &&
         rest[2] != '/';
}

void Desktop::OpenAddress(const std::string& address, const Callback<>& fallback) {
  if (!MayOpen(address)) {
    Log::Warning("An address that may not be opened was ignored; its scheme: \"" +
                 SchemeOf(address).substr(0, 20) + "\"");
    return;
  }
  // Stored before the launch, because `Start` may fail at once and `TellFailure` then looks here.
  // A second call for the same address replaces the first fallback, even with an empty one.
  fallbacks[address] = fallback;
  launch({Opener, address});
}

Desktop::Desktop(Runtime& runtime) : runtime(runtime) {
  launch = [this](const std::vector<std::string>& command) {
    if (!this->runtime.options.headless) Start(command);
  };
  runtime.On(FrameStep::Routines, runtime.lifetime, [this] { Reap(); });
}

void Desktop::Start(const std::vector<std::string>& command) {
  const std::string opened = command.size() > 1 ? command[1] : "";
  std::vector<char*> arguments;
  for (const auto& part : command) arguments.push_back(const_cast<char*>(part.c_str()));
  arguments.push_back(nullptr);
  GError* error = nullptr;
  GPid process = 0;
  // Without DO_NOT_REAP_CHILD there would be no child left for `waitpid` in `Reap`, and the exit
  // status would be lost.
  const auto flags = GSpawnFlags(G_SPAWN_SEARCH_PATH | G_SPAWN_DO_NOT_REAP_CHILD |
                                 G_SPAWN_STDOUT_TO_DEV_NULL | G_SPAWN_STDERR_TO_DEV_NULL);
  // What only the game is meant to have.
  char** environment = g_get_environ();
  for (const char* own : {"GLIBC_TUNABLES", "MESA_SHADER_CACHE_DIR", "ALSOFT_LOGFILE", "ALSOFT_CONF"})
    environment = g_environ_unsetenv(environment, own);
  // In a session of its own, because a browser is meant to outlive the game and its terminal.
  const auto detach = [](gpointer) { setsid(); };
  const bool isRunning =
      g_spawn_async(nullptr, arguments.data(), environment, flags, detach, nullptr, &process, &error);
  g_strfreev(environment);
  if (isRunning) {
    running.push_back({command.front(), opened, process, runtime.clock.UnscaledTime()});
    return;
  }
  Log::Warning("Can't start " + command.front() + ": " + error->message);
  g_error_free(error);
  TellFailure(opened);
}

void Desktop::Reap() {
  constexpr double AtOnce = 10;  // seconds; what ends later has shown the player something
  std::vector<std::string> failed;
  // Failures are only gathered here: a fallback may open another address, and `Start` would then
  // add to `running` while it is being filtered.
  std::erase_if(running, [&](const Started& started) {
    int status = 0;
    if (waitpid(started.process, &status, WNOHANG) == 0) return false;
    // Status 3 after 2 seconds is a failure, the same after 40 seconds isn't.
    if (status != 0 && runtime.clock.UnscaledTime() - started.time < AtOnce) {
      // The number that a shell would give.
      const int told = WIFSIGNALED(status) ? 128 + WTERMSIG(status) : WEXITSTATUS(status);
      Log::Warning(started.program + " has ended with status " + std::to_string(told));
      // Other programs may use this exit code differently.
      if (started.program == Opener) failed.push_back(started.opened);
    }
    return true;
  });
  for (const std::string& opened : failed) TellFailure(opened);
}

void Desktop::TellFailure(const std::string& opened) {
  if (const Callback<> fallback = fallbacks.Get(opened)) return fallback();
  OpeningFailed.Dispatch(opened);
}

void Desktop::Share(const std::string& file, const std::string& text) {
  ValueDictionary record{{"time", std::chrono::system_clock::to_time_t(runtime.clock.Wall())}};
  if (!file.empty()) record["file"] = file;
  if (!text.empty()) record["text"] = text;
  std::ofstream(runtime.System<Folders>().Persistent() + "/shared.jsonl", std::ios::app)
      << Json::Write(record) << '\n';

  const auto program = runtime.System<Settings>().Get<std::string>("share", "");
  // Both arguments are passed even when empty, so the file stays the first and the text the
  // second.
  if (!program.empty()) return launch({program, file, text});
  if (!file.empty()) launch({Opener, std::filesystem::absolute(file)});
}
