#include "base/Log.h"

#include <cstdio>
#include <mutex>

#include "base/TypeName.h"

namespace {

void WriteToErrorOutput(Log::Level level, std::string_view line) {
  static constexpr const char* marks[] = {"", "warning: ", "error: ", "exception: "};
  std::fprintf(stderr, "%s%.*s\n", marks[static_cast<int>(level)], static_cast<int>(line.size()),
               line.data());
}

std::mutex mutex;
Log::Sink& CurrentSink() {
  static Log::Sink sink = WriteToErrorOutput;
  return sink;
}

void Write(Log::Level level, std::string_view line) {
  std::lock_guard lock(mutex);
  if (CurrentSink()) CurrentSink()(level, line);
}

}  // namespace

void Log::Info(std::string_view line) { Write(Level::Info, line); }
void Log::Warning(std::string_view line) { Write(Level::Warning, line); }
void Log::Error(std::string_view line) { Write(Level::Error, line); }

void Log::Exception(const std::exception& error) {
  Write(Level::Exception, TypeName(typeid(error)) + ": " + error.what());
}

void Log::Exception(std::exception_ptr error) {
  try {
    if (error) std::rethrow_exception(error);
  } catch (const std::exception& known) {
    Exception(known);
  } catch (...) {
    Write(Level::Exception, "something that is no std::exception");
  }
}

Log::Sink Log::SetSink(Sink sink) {
  std::lock_guard lock(mutex);
  std::swap(CurrentSink(), sink);
  return sink;
}
