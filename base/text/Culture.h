#pragma once

#include <chrono>
#include <memory>
#include <string>
#include <string_view>

#include "base/text/ToText.h"

// How a country writes numbers and dates. Only texts that a player reads go through a culture.
//
//   Culture german("de-DE");
//   german.Format(12.5)                          // "12,5"
//   german.Format(12345, "##,0")                 // "12.345"
//   german.Format(now, "MMMM dd - H:mm")         // "Mai 07 - 9:05", in local time
class Culture {
 public:
  Culture() : Culture("") {}                // the invariant culture, which writes as programs do
  explicit Culture(std::string_view name);  // "de-DE"; a name that nobody knows gives the invariant one
  Culture(Culture&&) noexcept;
  Culture& operator=(Culture&&) noexcept;
  ~Culture();

  // In a number pattern "0" is a digit that always shows and "#" one that shows when it is needed; a comma
  // puts a separator after every three digits. The default shows all digits and no separators.
  template <class Number>
    requires std::is_arithmetic_v<Number>
  std::string Format(Number number, std::string_view pattern = {}) const {
    return FormatDecimal(ToText(number), pattern);
  }
  // The default is the date in numbers and the time with seconds.
  std::string Format(std::chrono::system_clock::time_point time, std::string_view pattern = {}) const;
  bool SortsBefore(std::string_view one, std::string_view other) const;  // as in the culture's dictionaries
  std::string MonthName(int month) const;                                // 1 to 12, in full
  // What readers of another culture, or of its own, call its language: "German", with the country "German (Germany)".
  std::string LanguageIn(const Culture& reader, bool withCountry) const;

 private:
  struct Data;
  std::string FormatDecimal(const std::string& digits, std::string_view pattern) const;
  std::unique_ptr<Data> data;
};
