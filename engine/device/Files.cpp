/*
 * Reads, writes and examines files through POSIX calls and `std::filesystem`, and reports failures
 * as exceptions. `Write` fills and syncs a temporary file beside the target and then renames it,
 * so a reader sees the old or the new content, never a part. `Folders` settles at construction
 * where the program's data lies.
 */
#include "engine/device/Files.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cerrno>
#include <cstdlib>
#include <filesystem>
#include <system_error>

#include "engine/runtime/Runtime.h"

namespace fs = std::filesystem;

namespace {

// Takes the reason from `errno`, so it has to be called before anything else can change that.
[[noreturn]] void Fail(const char* what, const std::string& path) {
  throw fs::filesystem_error(what, path, std::error_code(errno, std::generic_category()));
}

// Closes its file on every way out.
struct Descriptor {
  int number;
  ~Descriptor() {
    if (number >= 0) close(number);
  }
};

void WriteAndSync(const std::string& path, std::string_view bytes, mode_t mode) {
  Descriptor file{open(path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, mode)};
  if (file.number < 0) Fail("cannot create", path);
  // `write` may take fewer bytes than offered: of 10 it may take 4, and the next turn offers the
  // other 6.
  while (!bytes.empty()) {
    const ssize_t written = write(file.number, bytes.data(), bytes.size());
    if (written < 0 && errno == EINTR) continue;
    if (written < 0) Fail("cannot write", path);
    bytes.remove_prefix(static_cast<std::size_t>(written));
  }
  // The sync has to come before the rename in `Write`, or the name could point to content that a
  // power failure loses.
  if (fsync(file.number) != 0) Fail("cannot write", path);
}

}  // namespace

bool Files::Exists(const std::string& path) {
  std::error_code ignored;
  return fs::exists(path, ignored);
}

std::optional<std::string> Files::Read(const std::string& path) {
  Descriptor file{open(path.c_str(), O_RDONLY | O_CLOEXEC)};
  if (file.number < 0) {
    // ENOTDIR means that a part of the path is a file, so nothing can lie under it: missing as
    // well.
    if (errno == ENOENT || errno == ENOTDIR) return std::nullopt;
    Fail("cannot open", path);
  }
  struct stat facts{};
  fstat(file.number, &facts);
  std::string bytes;
  std::size_t length = 0;
  bytes.resize(static_cast<std::size_t>(facts.st_size) + 1);  // one more shows the end without growing
  // A 5-byte file gets 6 bytes of room: the first read gives 5, the second 0. Files in /proc
  // report size 0, so their room starts at 1 byte and doubles.
  while (true) {
    const ssize_t count = read(file.number, bytes.data() + length, bytes.size() - length);
    if (count < 0 && errno == EINTR) continue;
    if (count < 0) Fail("cannot read", path);
    if (count == 0) break;
    length += static_cast<std::size_t>(count);
    if (length == bytes.size()) bytes.resize(2 * length);
  }
  bytes.resize(length);
  return bytes;
}

void Files::Write(const std::string& path, std::string_view bytes, Readers readers) {
  if (const auto folder = fs::path(path).parent_path(); !folder.empty()) fs::create_directories(folder);
  const std::string unfinished = TemporaryName(path);
  try {
    WriteAndSync(unfinished, bytes, readers == Readers::Owner ? 0600 : 0644);
    fs::rename(unfinished, path);
  } catch (...) {
    unlink(unfinished.c_str());
    throw;
  }
}

std::string Files::TemporaryName(const std::string& path) {
  static std::atomic<int> last = 0;
  // The process ID keeps programs apart, the counter the calls within one: "a.json.812-3.tmp".
  return path + "." + std::to_string(getpid()) + "-" + std::to_string(++last) + ".tmp";
}

void Files::Move(const std::string& from, const std::string& to) { fs::rename(from, to); }

void Files::Sync(const std::string& path) {
  const Descriptor file{open(path.c_str(), O_RDONLY | O_CLOEXEC)};
  if (file.number < 0 || fsync(file.number) != 0) Fail("cannot write", path);
}

bool Files::Delete(const std::string& path) { return fs::remove(path); }

void Files::CreateFolder(const std::string& path) { fs::create_directories(path); }

std::vector<std::string> Files::List(const std::string& folder) {
  std::vector<std::string> paths;
  for (const auto& entry : fs::directory_iterator(folder)) {
    if (entry.is_regular_file()) paths.push_back(entry.path().string());
  }
  std::sort(paths.begin(), paths.end());
  return paths;
}

bool Files::DeleteFolder(const std::string& path) { return fs::remove_all(path) > 0; }

std::string Files::FolderAboveProgram(const std::string& path) {
  fs::path above = fs::read_symlink("/proc/self/exe");
  // From /opt/game/bin/app this tries /opt/game/bin, /opt/game, /opt and / in turn; the root has
  // no relative part, which ends the loop.
  while (above.has_relative_path()) {
    above = above.parent_path();
    if (Exists(above / path)) return above;
  }
  return {};
}

std::chrono::system_clock::time_point Files::CreationTime(const std::string& path) {
  struct statx facts{};
  if (statx(AT_FDCWD, path.c_str(), 0, STATX_BTIME | STATX_MTIME, &facts) != 0) Fail("cannot examine", path);
  const auto time = [](const statx_timestamp& stamp) {
    return std::chrono::system_clock::time_point(std::chrono::seconds(stamp.tv_sec));
  };
  const auto modified = time(facts.stx_mtime);
  // Born at 1000 and changed at 2000 gives 1000; with the modification time set back to 400 it
  // gives 400. Where no birth time is kept, its bit is unset and the modification time counts.
  return facts.stx_mask & STATX_BTIME ? std::min(time(facts.stx_btime), modified) : modified;
}

Folders::Folders(Runtime& runtime)
    : streamingAssets((runtime.options.resources / "StreamingAssets").string()) {
  if (!runtime.options.data.empty()) {
    persistent = runtime.options.data.string();
    return;
  }
  const char* data = std::getenv("XDG_DATA_HOME");
  const char* home = std::getenv("HOME");
  // An empty variable counts as unset. `options.data` above is taken as it stands, without the
  // subfolder added below.
  persistent = data && *data ? std::string(data) : std::string(home ? home : "") + "/.local/share";
  persistent += "/brivantor";
}
