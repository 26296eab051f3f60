/*
 * Draws random bytes and text from OpenSSL and hashes with SHA-256. If the library reports a
 * failure, the functions throw, so no caller goes on with a buffer of zeros.
 */
#include "backend/Secrets.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <stdexcept>

#include "base/text/Hex.h"

namespace Backend {

std::string RandomBytes(int count) {
  std::string bytes(static_cast<std::size_t>(count), '\0');
  if (RAND_bytes(reinterpret_cast<unsigned char*>(bytes.data()), count) != 1) {
    throw std::runtime_error("The system gives no random numbers.");
  }
  return bytes;
}

std::string RandomText(int length) {
  constexpr std::string_view alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";
  std::string text;
  while (text.size() < static_cast<std::size_t>(length)) {
    // Bytes beyond the last multiple of the alphabet's size would make its first characters likelier.
    auto byte = static_cast<unsigned char>(RandomBytes(1)[0]);
    // 256 / 62 is 4, so bytes below 4 * 62 = 248 count: 247 gives index 61, the last digit, while
    // 248 to 255 add nothing and the loop draws again.
    if (byte < 256 / alphabet.size() * alphabet.size()) text += alphabet[byte % alphabet.size()];
  }
  return text;
}

std::string Sha256(std::string_view content) {
  // A SHA-256 hash has 32 bytes, and OpenSSL writes them straight into the string.
  std::string hash(32, '\0');
  if (!EVP_Digest(content.data(), content.size(), reinterpret_cast<unsigned char*>(hash.data()), nullptr,
                  EVP_sha256(), nullptr))
    throw std::runtime_error("The system can't hash.");
  return hash;
}

std::string Fingerprint(std::string_view content) { return Hex(Sha256(content)); }

}  // namespace Backend
