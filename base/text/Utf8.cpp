/*
 * Checks UTF-8 and converts between it and UTF-16 or code points. The conversions pass through
 * ICU's UnicodeString, where a character above U+FFFF is a surrogate pair.
 */
#include "base/text/Utf8.h"

#include <simdjson.h>

#include "base/text/Icu.h"

bool IsUtf8(std::string_view bytes) {
  // Most texts are short and ASCII only. For those a call into the library costs more than this loop.
  unsigned char all = 0;
  if (bytes.size() <= 32)
    for (char byte : bytes) all |= static_cast<unsigned char>(byte);
  else
    all = 0x80;
  // An empty text leaves 0 and passes. A byte of 0x80 or more, or a long text, goes to the
  // library.
  return all < 0x80 || simdjson::validate_utf8(bytes);
}

std::u16string ToUtf16(std::string_view text) {
  const icu::UnicodeString decoded = Decode(text);
  return std::u16string(decoded.getBuffer(), static_cast<std::size_t>(decoded.length()));
}

std::u32string ToCodePoints(std::string_view text) {
  const icu::UnicodeString decoded = Decode(text);
  std::u32string characters;
  // No character takes less than one byte, so this is enough room.
  characters.reserve(text.size());
  // Steps over both halves of a surrogate pair: U+1F600 gives one character.
  for (int32_t i = 0; i < decoded.length(); i = decoded.moveIndex32(i, 1))
    characters += static_cast<char32_t>(decoded.char32At(i));
  return characters;
}

std::string FromCodePoints(std::u32string_view characters) {
  return Encode(icu::UnicodeString::fromUTF32(reinterpret_cast<const UChar32*>(characters.data()),
                                              static_cast<int32_t>(characters.size())));
}
