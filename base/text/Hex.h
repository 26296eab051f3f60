#pragma once

#include <string>
#include <string_view>

// Two hexadecimal digits for each byte: "00ff".
std::string Hex(std::string_view bytes);
std::string UpperHex(std::string_view bytes);  // "00FF"
