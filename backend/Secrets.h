#pragma once

#include <string>
#include <string_view>

// Letters and digits that nobody can guess.
std::string RandomText(int length);
// Bytes that nobody can guess.
std::string RandomBytes(int count);

std::string ToBase64(std::string_view bytes);
