#pragma once

#include <exception>
#include <functional>
#include <string_view>

// The program's log. It takes lines from any thread and filters none, so log only what is worth reading. Never give it
// a secret.
class Log {
 public:
  enum class Level { Info, Warning, Error, Exception };
  using Sink = std::function<void(Level level, std::string_view line)>;

  static void Info(std::string_view line);
  static void Warning(std::string_view line);
  static void Error(std::string_view line);
  static void Exception(const std::exception& error);
  static void Exception(std::exception_ptr error);  // whatever was thrown

  // Replaces the sink and returns the former one. Lines reach it one at a time; it must not log itself.
  // The first sink writes to the standard error output.
  static Sink SetSink(Sink sink);
};
