#pragma once

#include <string>
#include <string_view>

namespace Backend {

// Letters and digits from a secure random source.
std::string RandomText(int length);
// Bytes from the same source.
std::string RandomBytes(int count);

std::string Sha256(std::string_view content);
// The same hash as 64 hexadecimal digits.
std::string Fingerprint(std::string_view content);

}  // namespace Backend
