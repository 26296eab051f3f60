#pragma once

#include <concepts>
#include <exception>
#include <string>
#include <string_view>

#include "base/text/ToText.h"

namespace Qel::Logging {

enum class Level { LOG, WARN, ERROR };

// A part of the program that writes to the log under its name: "[Switcher] There is no route to: …".
//
//   logger.Warn("No room found for name:", name);
//   logger.Log([&] { return "send " + Json::WriteForLog(payload); });   // built only when it is written
class Logger {
 public:
  // Lines below this level are dropped, all over the program. The start command of each scene sets it.
  static inline Level LogLevel = Level::WARN;

  explicit Logger(std::string name) : Name(std::move(name)) {}
  const std::string Name;

  // Either some items, each followed by a blank, or one function that returns the text.
  template <class... What>
  void Log(const What&... what) const {
    Write(Level::LOG, what...);
  }
  template <class... What>
  void Warn(const What&... what) const {
    Write(Level::WARN, what...);
  }
  template <class... What>
  void Error(const What&... what) const {
    Write(Level::ERROR, what...);
  }
  void Exception(const std::exception& error) const;  // whatever the level

 private:
  template <class... What>
  void Write(Level level, const What&... what) const {
    if (level < LogLevel) return;
    if constexpr ((std::invocable<const What&> && ...)) {
      WriteLine(level, (std::string(what()) + ...));
    } else {
      WriteLine(level, ((ToText(what) + " ") + ...));
    }
  }
  void WriteLine(Level level, std::string_view text) const;
};

}  // namespace Qel::Logging
