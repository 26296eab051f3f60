/*
 * Turns remaining seconds into a countdown text. Zero and negative values both give "00:00:00".
 */
#pragma once

#include <string>

namespace Core::Localizers {

class ITimeLocalizer {
 public:
  virtual ~ITimeLocalizer() = default;
  virtual std::string Countdown(int seconds) const = 0;  // "26:03:09"
};

class TimeLocalizer : public ITimeLocalizer {
 public:
  std::string Countdown(int seconds) const override;
};

}  // namespace Core::Localizers
