/*
 * Formats seconds as a clock text without days; a time that has run out stays at zero.
 */
#include "core/localizers/TimeLocalizer.h"

#include <cstdio>

namespace Core::Localizers {

std::string TimeLocalizer::Countdown(int seconds) const {
  if (seconds <= 0) return "00:00:00";
  char text[32];
  std::snprintf(text, sizeof text, "%02d:%02d:%02d", seconds / 3600, seconds / 60 % 60, seconds % 60);
  return text;
}

}  // namespace Core::Localizers
