/*
 * Turns the text of templates into typed values and throws a `ValueError` naming the expected form
 * when the text does not fit. Numbers and vectors are cut into words by `NextWord`, and nothing
 * may be left over. Names of colors go through one function shared by all callers, which must be
 * set before the first name is read.
 */
#include "engine/templates/Values.h"

#include <charconv>

namespace {

std::function<std::optional<Color>(std::string_view)> colorNames;

// Cuts the first word off `text`: "  12 7" gives "12" and leaves " 7". If only blanks are left,
// the word is empty, which the callers use to test for leftovers.
std::string_view NextWord(std::string_view& text) {
  const auto begin = std::min(text.find_first_not_of(" \t\n"), text.size());
  const auto end = std::min(text.find_first_of(" \t\n", begin), text.size());
  const std::string_view word = text.substr(begin, end - begin);
  text.remove_prefix(end);
  return word;
}

template <class T>
void ReadNumber(std::string_view text, T& value, const char* expected) {
  const std::string_view word = NextWord(text);
  const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), value);
  // `from_chars` stops at the first character that does not fit, so "12px" is caught by `end` and
  // an empty word by `error`.
  if (error != std::errc() || end != word.data() + word.size() || !NextWord(text).empty())
    throw ValueError(expected);
}

template <std::size_t N>
std::array<float, N> ReadNumbers(std::string_view text, const char* expected) {
  std::array<float, N> numbers;
  for (float& number : numbers) ReadNumber(NextWord(text), number, expected);
  if (!NextWord(text).empty()) throw ValueError(expected);
  return numbers;
}

}  // namespace

// The entries point into `text`, so its characters must outlive them.
std::vector<std::string_view> Split(std::string_view text, char separator) {
  std::vector<std::string_view> entries;
  while (!text.empty()) {
    const auto end = std::min(text.find(separator), text.size());
    std::string_view entry = text.substr(0, end);
    entry.remove_prefix(std::min(entry.find_first_not_of(" \n\t"), entry.size()));
    entry.remove_suffix(entry.size() - std::min(entry.find_last_not_of(" \n\t") + 1, entry.size()));
    if (!entry.empty()) entries.push_back(entry);
    text.remove_prefix(std::min(end + 1, text.size()));
  }
  return entries;
}

void SetColorNames(std::function<std::optional<Color>(std::string_view)> names) {
  colorNames = std::move(names);
}

void ReadValue(std::string_view text, bool& value) {
  if (text != "yes" && text != "no") throw ValueError("yes or no");
  value = text == "yes";
}

void ReadValue(std::string_view text, int& value) { ReadNumber(text, value, "a whole number"); }
void ReadValue(std::string_view text, float& value) { ReadNumber(text, value, "a number"); }
void ReadValue(std::string_view text, double& value) { ReadNumber(text, value, "a number"); }
void ReadValue(std::string_view text, std::string& value) { value = text; }

void ReadValue(std::string_view text, Color& value) {
  auto color = Color::Parse(text);
  // A name is looked up only if the text is no color code. Calling an empty function would throw
  // `bad_function_call`, hence the test.
  if (!color && colorNames) color = colorNames(text);
  if (!color) throw ValueError("a color: #RRGGBB, #RRGGBBAA or a name of the theme");
  value = *color;
}

void ReadValue(std::string_view text, Vector2& value) {
  // `value` is assigned after all numbers are read, so a bad text leaves it as it was.
  const auto [x, y] = ReadNumbers<2>(text, "two numbers");
  value = {x, y};
}
void ReadValue(std::string_view text, Vector3& value) {
  const auto [x, y, z] = ReadNumbers<3>(text, "three numbers");
  value = {x, y, z};
}
void ReadValue(std::string_view text, Vector4& value) {
  const auto [x, y, z, w] = ReadNumbers<4>(text, "four numbers");
  value = {x, y, z, w};
}
