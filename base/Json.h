#pragma once

#include <stdexcept>
#include <string>
#include <string_view>

#include "base/Value.h"

// JSON text and back. Objects keep the order of their keys. A number without point and exponent is an int,
// beyond its range a double, beyond 64 bits an error; every other number is a double.
namespace Json {

class ParseError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

// Throws a `ParseError` for anything but one complete JSON text in valid UTF-8, nested at most 1000 deep.
// A catalogue of 10,000 cards (3.6 MB) takes about 11 ms.
Value Parse(std::string_view text);

// Arrays of numbers and texts become lists, objects of the app their text form. What JSON has no number for
// is null.
std::string Write(const Value& value);
// For log lines: the values of keys that name a secret are left out.
std::string WriteForLog(const Value& value);

}  // namespace Json
