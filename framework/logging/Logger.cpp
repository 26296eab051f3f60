/*
 * Puts the logger's name in brackets before a line and passes it to the log function for its
 * level.
 */
#include "framework/logging/Logger.h"

#include "base/Log.h"

namespace Qel::Logging {

void Logger::Exception(const std::exception& error) const { ::Log::Exception(error); }

void Logger::WriteLine(Level level, std::string_view text) const {
  // Indexed by the value of Level, so both must keep the same order.
  static constexpr void (*write[])(std::string_view) = {::Log::Info, ::Log::Warning, ::Log::Error};
  write[static_cast<int>(level)]("[" + Name + "] " + std::string(text));
}

}  // namespace Qel::Logging
