#pragma once

#include <functional>
#include <optional>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "base/Value.h"

// Reads and writes JSON text. Objects keep the order of their keys. A number without point and exponent is an int,
// beyond its range a double, beyond 64 bits an error; every other number is a double.
namespace Json {

class ParseError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

// Throws a `ParseError` for anything but one complete JSON text in valid UTF-8, nested at most 1000 deep.
// A catalogue of 10,000 cards (3.6 MB) takes about 11 ms.
Value Parse(std::string_view text);

// A value that is read in place. To build a `Value` of everything in a large text takes forty times as long
// as parsing it; this is for code that makes something else of the text anyway.
class Element {
 public:
  ValueKind Kind() const;  // Null, Bool, Int, Double, Text, List or Dictionary
  ::Value Value() const;   // as `Parse` gives it
  // What the element holds, or none if it is of another kind.
  std::optional<int> Int() const;
  std::optional<std::string_view> Text() const;
  // Fills in the numbers of an array and tells how many it has; none unless all of them are ints.
  std::optional<std::size_t> Ints(std::span<int> into) const;

  // The first visits nothing unless the element is an object, the second unless it is an array.
  void ForEachField(const std::function<void(std::string_view key, Element field)>& visit) const;
  void ForEachItem(const std::function<void(Element item)>& visit) const;

 private:
  const void* document = nullptr;
  std::size_t place = 0;
};

// Walks through an object of long arrays and shows each of their items, for the duration of the call. Only
// one item is in memory at a time. Returns the arrays' names. Throws as `Parse` does, maybe only half-way.
// An item with a number that is too large goes to `unreadable` instead, as its text.
std::vector<std::string> ForEachItem(
    std::string_view text, const std::function<void(std::string_view array, Element item)>& visit,
    const std::function<void(std::string_view array, std::string_view item)>& unreadable = {});

// Arrays of numbers and texts become lists, objects of the app their text form. Infinity and NaN, for which JSON has no
// number, become null.
std::string Write(const Value& value);
// Writes a value for a log line, without the values of keys that name a secret.
std::string WriteForLog(const Value& value);

}  // namespace Json
