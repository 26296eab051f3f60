/*
 * Writes each event or user property as one line of JSON to a file. Both kinds of call meet in
 * Record, which masks values and adds the time, and go on to Append, which opens the file when
 * needed and sets it aside once it is large. The stream stays open between calls, so the size is
 * read from the disk only on opening and counted from then on.
 */
#include "engine/device/Analytics.h"

#include <filesystem>

#include "base/Json.h"
#include "engine/device/Files.h"
#include "engine/runtime/Runtime.h"

namespace {

// A code that was only scanned is still worth a card, and so is a used one to another player. Where an activation has
// brought no card, "card_id" is the code.
bool MayBeCode(const Analytics::Parameter& parameter) {
  // As a card_id, "1234" is kept, while "1234567" is masked for its length and "12A4" for its
  // letter. A number isn't a text and is kept.
  constexpr std::size_t LongestCardId = 6;
  const auto& [name, value] = parameter;
  const auto* text = value.If<std::string>();
  if (name == "card_id" && text)
    return text->size() > LongestCardId || text->find_first_not_of("0123456789") != text->npos;
  return name == "predicted_string" || name == "modified_string" || name == "detected_string";
}

}  // namespace

Analytics::Analytics(Runtime& runtime) : runtime(runtime), folder(runtime.System<Folders>().Persistent()) {}

void Analytics::LogEvent(const std::string& name, const std::vector<Parameter>& parameters) {
  Record("event", name, parameters);
}

void Analytics::SetUserProperty(const std::string& name, const std::string& value) {
  Record("user_property", name, {{"value", value}});
}

void Analytics::Record(const char* kind, const std::string& name, const std::vector<Parameter>& parameters) {
  using namespace std::chrono;
  if (logLevel == Log::Level::Info) Log::Info("[Analytics] " + name);
  ValueList pairs;
  for (const Parameter& parameter : parameters)
    pairs.Add(ValueList{parameter.name, MayBeCode(parameter) ? Value("***") : parameter.value});
  const std::int64_t time = duration_cast<milliseconds>(runtime.clock.Wall().time_since_epoch()).count();
  Append(Json::Write(ValueDictionary{{"time", time}, {"kind", kind}, {"name", name}, {"parameters", pairs}}) +
         "\n");
}

void Analytics::Append(const std::string& line) {
  std::error_code error;
  if (!file.is_open()) {
    std::filesystem::create_directories(folder, error);
    const std::string path = folder + "/" + FileName;
    size = static_cast<std::int64_t>(std::filesystem::file_size(path, error));
    // Without a file yet, asking for its size fails, and counting starts at 0.
    if (error) size = 0;
    file.open(path, std::ios::app | std::ios::binary);
  }
  if (!(file << line << std::flush)) {
    if (!std::exchange(hasWarned, true)) Log::Warning("The analytics file can't be written.");
    // Closing makes the next call open the file again, so logging resumes once the disk accepts
    // it.
    return file.close();
  }
  size += std::ssize(line);
  if (size < LargestFile) return;
  file.close();
  // The next line starts a new file. If renaming fails, that line goes to the old file, whose size
  // is read again, and renaming is tried once more.
  std::filesystem::rename(folder + "/" + FileName, folder + "/" + OlderFileName, error);
}
