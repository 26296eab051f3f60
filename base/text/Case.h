#pragma once

#include <string>
#include <string_view>

// Whether two texts differ in letter case only, in any script and whatever the current culture.
bool EqualIgnoringCase(std::string_view one, std::string_view two);

std::string ToLowerCase(std::string_view text);

// The text in lower case and with the letters that every keyboard has: "ostolt" for Østolt, "cerusek" for Čerušek.
std::string ToPlainLetters(std::string_view text);
