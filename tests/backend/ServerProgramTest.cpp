/*
 * Starts the server's program as a process of its own and judges it by its output and exit code.
 * Both output streams go into one pipe, whose end also tells that the process has finished. The
 * test plays the running games by holding shared locks on games.lock.
 */
#include <fcntl.h>
#include <poll.h>
#include <sys/file.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

#include "tests/support/EngineTest.h"

namespace {

// The server as `play` starts it.
class Program {
 public:
  explicit Program(const std::filesystem::path& data) {
    const std::string settings = data / "settings.json", games = data / "games.lock";
    int ends[2];
    if (pipe2(ends, O_CLOEXEC) != 0 || (id = fork()) < 0) throw std::runtime_error("no process");
    if (id == 0) {
      if (chdir("/") != 0) _exit(127);  // it can be started from anywhere
      dup2(ends[1], STDOUT_FILENO);
      dup2(ends[1], STDERR_FILENO);
      execl(SERVER_PROGRAM, "server", "--settings", settings.c_str(), "--data", data.c_str(), "--games",
            games.c_str(), nullptr);
      _exit(127);
    }
    // Were this copy of the writing end left open, the stream would never end and ExitCode
    // couldn't notice the exit.
    close(ends[1]);
    output = ends[0];
  }
  Program(const Program&) = delete;
  ~Program() {
    // The id is 0 once ExitCode has waited for the process, and kill with 0 would hit the whole
    // process group.
    if (id > 0 && kill(id, SIGKILL) == 0) waitpid(id, nullptr, 0);
    close(output);
  }

  std::string Line() const {
    std::string line;
    for (char letter; HasNews(Patience) && read(output, &letter, 1) == 1 && letter != '\n';) line += letter;
    return line;
  }
  // None if it is still running after that time.
  std::optional<int> ExitCode(int milliseconds = Patience) {
    for (char letter; HasNews(milliseconds);) {
      // Skips remaining output; a read without a byte means that the stream has ended.
      if (read(output, &letter, 1) > 0) continue;
      int status = 0;
      waitpid(std::exchange(id, 0), &status, 0);
      return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
    }
    return {};
  }

 private:
  static constexpr int Patience = 60'000;  // milliseconds
  bool HasNews(int milliseconds) const {
    pollfd wanted{output, POLLIN, 0};
    return poll(&wanted, 1, milliseconds) > 0;
  }
  pid_t id = 0;
  int output = -1;
};

using ServerProgramTest = EngineTest;

TEST_F(ServerProgramTest, OneServesAFolderUntilItsLastGameHasGone) {
  int games[2];
  // Each open gets a lock of its own, so closing one file leaves the other lock in place.
  for (int& game : games) {
    game = open((data / "games.lock").c_str(), O_RDONLY | O_CREAT | O_CLOEXEC, 0600);
    ASSERT_EQ(flock(game, LOCK_SH), 0);
  }
  Program first(data);
  ASSERT_EQ(first.Line(), "ready");

  Program second(data);
  EXPECT_TRUE(second.Line().starts_with("Another server is running"));
  EXPECT_EQ(second.ExitCode(), 1);

  close(games[0]);
  ASSERT_EQ(first.ExitCode(700), std::nullopt);
  close(games[1]);
  EXPECT_EQ(first.ExitCode(), 0);
}

}  // namespace
