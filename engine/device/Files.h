#pragma once

#include <chrono>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class Runtime;

// Files and folders by their paths. "Missing" is an answer, a failure is a `std::filesystem::filesystem_error`.
namespace Files {

enum class Readers { Everyone, Owner };

bool Exists(const std::string& path);
std::optional<std::string> Read(const std::string& path);  // none when there is no such file
// The file appears under its name only when it is complete and safe on the disk; missing folders are made.
void Write(const std::string& path, std::string_view bytes, Readers readers = Readers::Everyone);
void Move(const std::string& from, const std::string& to);  // replaces the target
void Sync(const std::string& path);                         // returns when the file is safe on the disk
bool Delete(const std::string& path);                       // false when there was none
// A name beside `path` that nobody else writes to, for what is built piece by piece and then moved into place.
std::string TemporaryName(const std::string& path);

void CreateFolder(const std::string& path);                // with all above it
std::vector<std::string> List(const std::string& folder);  // paths of the files directly in it, by name
bool DeleteFolder(const std::string& path);                // with its contents; false when there was none

// The nearest folder above the running program that has this path in it; empty when none has.
std::string FolderAboveProgram(const std::string& path);

// When the file came into being. A test makes it older with `std::filesystem::last_write_time`.
std::chrono::system_clock::time_point CreationTime(const std::string& path);

}  // namespace Files

// Where the program keeps its files: a persistent folder of its own, and the read-only files that it came with.
class Folders {
 public:
  explicit Folders(Runtime& runtime);

  const std::string& Persistent() const { return persistent; }
  const std::string& StreamingAssets() const { return streamingAssets; }

 private:
  std::string persistent, streamingAssets;
};
