#pragma once

#include <unicode/unistr.h>

#include <string>
#include <string_view>

// Converts between our texts, which are UTF-8, and those of the ICU library. Only for the files in this folder.
inline icu::UnicodeString Decode(std::string_view text) {
  return icu::UnicodeString::fromUTF8(icu::StringPiece(text.data(), static_cast<int32_t>(text.size())));
}
inline std::string Encode(const icu::UnicodeString& text) {
  std::string encoded;
  return text.toUTF8String(encoded);
}
