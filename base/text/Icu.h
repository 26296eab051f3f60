#pragma once

#include <unicode/unistr.h>

#include <string>
#include <string_view>

// Between our texts, which are UTF-8, and those of the library for languages. Only for the files beside this one.
inline icu::UnicodeString Decode(std::string_view text) {
  return icu::UnicodeString::fromUTF8(icu::StringPiece(text.data(), static_cast<int32_t>(text.size())));
}
inline std::string Encode(const icu::UnicodeString& text) {
  std::string encoded;
  return text.toUTF8String(encoded);
}
