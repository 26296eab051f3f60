#pragma once

#include <string>
#include <string_view>

// Texts are UTF-8 everywhere. Whoever takes bytes from outside checks them first.
bool IsUtf8(std::string_view bytes);

// The units and characters of a text. What isn't UTF-8 becomes U+FFFD.
std::u16string ToUtf16(std::string_view text);  // its size is the length that servers count
std::u32string ToCodePoints(std::string_view text);
std::string FromCodePoints(std::u32string_view characters);
