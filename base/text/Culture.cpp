/*
 * Writes numbers, dates and names and sorts texts for one locale through ICU. The locale is
 * settled at construction, and the other operations read it from the hidden data. Number
 * formatters and the collator are made on first use and kept there, so even const calls can change
 * that data. Numbers arrive as decimal text, times as system time that is shifted to local time
 * before ICU writes it.
 */
#include "base/text/Culture.h"

#include <unicode/coll.h>
#include <unicode/dcfmtsym.h>
#include <unicode/dtfmtsym.h>
#include <unicode/dtptngen.h>
#include <unicode/numberformatter.h>
#include <unicode/smpdtfmt.h>

#include <algorithm>
#include <ctime>
#include <map>

#include "base/Log.h"
#include "base/text/Icu.h"

namespace {

using icu::number::LocalizedNumberFormatter;

icu::Locale FindLocale(std::string_view name) {
  const std::string text(name);
  UErrorCode error = U_ZERO_ERROR;
  icu::Locale locale = icu::Locale::forLanguageTag(text, error);
  // A well-formed tag may still name a language that ICU doesn't know; its three-letter code is
  // then empty.
  const bool known = U_SUCCESS(error) && *locale.getISO3Language();
  if (!known) {
    // An empty name is the regular way to ask for the fallback, so only other names are logged.
    if (!name.empty()) Log::Warning("There is no culture \"" + text + "\".");
    locale = icu::Locale::getUS();
  }
  // Some locales, such as Persian, would otherwise write digits of their own.
  locale.setKeywordValue("numbers", "latn", error);
  return locale;
}

// ICU takes the position of a comma in its own patterns as the size of all digit groups, so ours are translated.
LocalizedNumberFormatter MakeFormatter(const icu::Locale& locale, std::string_view pattern) {
  using namespace icu::number;
  // Ties round away from zero: with the pattern "0", 2.5 becomes 3, where ICU's default of
  // half-even would give 2.
  auto formatter = NumberFormatter::withLocale(locale).roundingMode(UNUM_ROUND_HALFUP);
  // The precision has to be set, because ICU's default stops at six decimals.
  if (pattern.empty()) return formatter.grouping(UNUM_GROUPING_OFF).precision(Precision::unlimited());
  // Without a point the whole pattern is the integer part, and the part for decimals is empty.
  const std::size_t point = std::min(pattern.find('.'), pattern.size());
  const std::string_view whole = pattern.substr(0, point);
  const std::string_view share = pattern.substr(point);
  auto count = [](std::string_view part, char sign) {
    return static_cast<int32_t>(std::count(part.begin(), part.end(), sign));
  };
  // Zeros behind the point set the minimum of decimals, and each "#" raises the maximum: "0.0#"
  // allows one to two, so 3 shows as "3.0" and 1.256 as "1.26" in US English.
  const int32_t always = count(share, '0');
  UErrorCode error = U_ZERO_ERROR;
  icu::DecimalFormatSymbols symbols(locale, error);
  // A hyphen is too short for it, and the game's fonts lack U+2212.
  symbols.setSymbol(icu::DecimalFormatSymbols::kMinusSignSymbol, u"\u2013");
  // Only the presence of a comma matters, not its place. The zeros before the point set the least
  // number of integer digits: "00" writes 7 as "07", and "#.0" writes 0.5 as ".5".
  return formatter.symbols(symbols)
      .grouping(count(whole, ',') ? UNUM_GROUPING_THOUSANDS : UNUM_GROUPING_OFF)
      .integerWidth(IntegerWidth::zeroFillTo(count(whole, '0')))
      .precision(Precision::minMaxFraction(always, always + count(share, '#')));
}

}  // namespace

// Held by pointer, which keeps ICU out of the header and lets const operations fill the caches.
// Use of one culture from several threads therefore needs a lock outside.
struct Culture::Data {
  icu::Locale locale;
  std::unique_ptr<icu::Collator> collator;  // from its first use on
  // Kept by pattern, because making one costs more than using it.
  std::map<std::string, LocalizedNumberFormatter, std::less<>> formatters;
};

Culture::Culture(std::string_view name) : data(std::make_unique<Data>()) { data->locale = FindLocale(name); }
// Defaulted here because `Data` is complete only in this file. A culture that has been moved from
// holds no data and may only be assigned to or destroyed.
Culture::Culture(Culture&&) noexcept = default;
Culture& Culture::operator=(Culture&&) noexcept = default;
Culture::~Culture() = default;

std::string Culture::FormatDecimal(const std::string& digits, std::string_view pattern) const {
  auto found = data->formatters.find(pattern);
  if (found == data->formatters.end())
    found = data->formatters.emplace(pattern, MakeFormatter(data->locale, pattern)).first;
  UErrorCode error = U_ZERO_ERROR;
  // The digits are read as a decimal number, so 0.1 isn't turned into a binary fraction on the
  // way.
  const auto formatted = found->second.formatDecimal(digits, error);
  std::string text = Encode(formatted.toString(error));
  // If ICU reports an error, the reader sees the plain digits.
  return U_SUCCESS(error) ? text : digits;
}

static icu::UnicodeString DefaultPattern(const icu::Locale& locale) {
  UErrorCode error = U_ZERO_ERROR;
  const std::unique_ptr<icu::DateTimePatternGenerator> patterns(
      icu::DateTimePatternGenerator::createInstance(locale, error));
  // The skeleton only lists the wanted fields. The locale decides their order and separators, and
  // "j" stands for its usual 12- or 24-hour clock.
  return patterns ? patterns->getBestPattern("yMMddjms", error) : "yyyy-MM-dd HH:mm:ss";
}

std::string Culture::Format(std::chrono::system_clock::time_point time, std::string_view pattern) const {
  UErrorCode error = U_ZERO_ERROR;
  icu::SimpleDateFormat format =
      pattern.empty() ? icu::SimpleDateFormat(DefaultPattern(data->locale), data->locale, error)
                      : icu::SimpleDateFormat(Decode(pattern), data->locale, error);
  if (U_FAILURE(error)) throw std::invalid_argument("This is no date pattern: " + std::string(pattern));
  // ICU's own table of time zones may be older than the system's, so it writes local time as if it were GMT.
  const std::time_t moment = std::chrono::system_clock::to_time_t(time);
  std::tm local{};
  localtime_r(&moment, &local);
  format.setTimeZone(*icu::TimeZone::getGMT());
  icu::UnicodeString text;
  // The offset is the one in force at that moment, summer time included: 10:00 GMT with an offset
  // of 7200 seconds is written as 12:00.
  const auto sinceEpoch = time.time_since_epoch() + std::chrono::seconds(local.tm_gmtoff);
  format.format(static_cast<UDate>(std::chrono::duration_cast<std::chrono::milliseconds>(sinceEpoch).count()),
                text);
  return Encode(text);
}

bool Culture::SortsBefore(std::string_view one, std::string_view other) const {
  UErrorCode error = U_ZERO_ERROR;
  if (!data->collator) data->collator.reset(icu::Collator::createInstance(data->locale, error));
  // Without a collator the order of the bytes decides.
  if (!data->collator) return one < other;
  return data->collator->compare(Decode(one), Decode(other), error) == UCOL_LESS;
}

std::string Culture::MonthName(int month) const {
  UErrorCode error = U_ZERO_ERROR;
  const icu::DateFormatSymbols symbols(data->locale, error);
  int32_t count = 0;
  const icu::UnicodeString* names =
      symbols.getMonths(count, icu::DateFormatSymbols::STANDALONE, icu::DateFormatSymbols::WIDE);
  // Months count from 1 and the array from 0, so January is `names[0]`; the check keeps the index
  // inside the array.
  if (month < 1 || month > count) throw std::out_of_range("month");
  return Encode(names[month - 1]);
}

std::string Culture::LanguageIn(const Culture& reader, bool withCountry) const {
  // Rebuilt from language and country alone, so that the digit setting from `FindLocale` doesn't
  // appear in the name.
  const icu::Locale named(data->locale.getLanguage(), withCountry ? data->locale.getCountry() : nullptr);
  icu::UnicodeString name;
  named.getDisplayName(reader.data->locale, name);
  return Encode(name);
}
