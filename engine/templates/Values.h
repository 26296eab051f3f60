#pragma once

#include <array>
#include <functional>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "base/Color.h"
#include "base/Vector.h"

// How values are written in template files. Another type joins in with a `ReadValue` of its own beside it,
// and an enumeration with its names:
//
//   enum class Direction { Left, Right };
//   constexpr auto NamesOf(Direction) { return NamedValues<Direction>({{"left", Direction::Left}, …}); }

// Thrown by `ReadValue`; the text says what is expected: "a number".
class ValueError : public std::invalid_argument {
 public:
  using std::invalid_argument::invalid_argument;
};

void ReadValue(std::string_view text, bool& value);  // "yes" or "no"
void ReadValue(std::string_view text, int& value);
void ReadValue(std::string_view text, float& value);
void ReadValue(std::string_view text, double& value);
void ReadValue(std::string_view text, std::string& value);
void ReadValue(std::string_view text, Color& value);    // "#RRGGBB", "#RRGGBBAA" or a name of the theme
void ReadValue(std::string_view text, Vector2& value);  // numbers with blanks between them
void ReadValue(std::string_view text, Vector3& value);
void ReadValue(std::string_view text, Vector4& value);

// The entries between the separators, without blanks around them and without empty ones.
std::vector<std::string_view> Split(std::string_view text, char separator);

// Sets the function that finds a colour by its name in the theme.
void SetColorNames(std::function<std::optional<Color>(std::string_view name)> names);

template <class E, std::size_t N>
constexpr auto NamedValues(const std::pair<std::string_view, E> (&entries)[N]) {
  return std::to_array(entries);
}

template <class E>
  requires std::is_enum_v<E>
void ReadValue(std::string_view text, E& value) {
  std::string expected;
  for (const auto& [name, entry] : NamesOf(E{})) {
    if (name == text) {
      value = entry;
      return;
    }
    expected += (expected.empty() ? "one of " : ", ") + std::string(name);
  }
  throw ValueError(expected);
}

template <class T>
concept Readable = requires(T& value) { ReadValue(std::string_view(), value); };
