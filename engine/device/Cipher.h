#pragma once

#include <stdexcept>
#include <string>
#include <string_view>

// AES-128 in CBC mode with PKCS#7 padding. Keys and initialisation vectors have 16 bytes. Any thread may call.
namespace Cipher {

inline constexpr std::size_t KeySize = 16;

// A wrong key, or damaged data. Not every wrong key is noticed.
class Error : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

std::string Encrypt(std::string_view bytes, std::string_view key, std::string_view vector);
std::string Decrypt(std::string_view bytes, std::string_view key, std::string_view vector);

// The key that belongs to a pass phrase: PBKDF2 with HMAC-SHA1.
std::string DeriveKey(std::string_view passphrase, std::string_view salt, int iterations);

void Wipe(std::string& secret);  // from the memory too

}  // namespace Cipher
