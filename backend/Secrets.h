#pragma once

#include <string>
#include <string_view>

namespace Backend {

// Letters and digits that nobody can guess.
std::string RandomText(int length);
// Bytes that nobody can guess.
std::string RandomBytes(int count);

// 64 hexadecimal digits that only this content has.
std::string Fingerprint(std::string_view content);

}  // namespace Backend
