/*
 * Encrypts and decrypts whole strings with OpenSSL and derives keys from pass phrases. Both
 * directions share Run and differ only in a flag. Each call has its own cipher context and nothing
 * is kept between calls, which is why threads don't disturb each other.
 */
#include "engine/device/Cipher.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>

#include <limits>
#include <memory>

namespace {

const unsigned char* Bytes(std::string_view text) {
  return reinterpret_cast<const unsigned char*>(text.data());
}

std::string Run(std::string_view bytes, std::string_view key, std::string_view vector, bool encrypt) {
  // OpenSSL reads 16 bytes from both pointers without knowing their lengths, so shorter ones would
  // be read past their end.
  if (key.size() != Cipher::KeySize || vector.size() != Cipher::KeySize)
    throw std::invalid_argument("A key and its vector have 16 bytes each.");
  // OpenSSL counts in int, and the result may be one block longer than the input.
  if (bytes.size() > std::numeric_limits<int>::max() - Cipher::KeySize)
    throw Cipher::Error("There is too much data.");
  const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> cipher(EVP_CIPHER_CTX_new(),
                                                                               EVP_CIPHER_CTX_free);
  // Padding adds 1 to 16 bytes: 20 bytes become 32, and 16 become 32 as well.
  std::string result(bytes.size() + Cipher::KeySize, '\0');
  auto* const out = reinterpret_cast<unsigned char*>(result.data());
  int size = 0, rest = 0;
  const bool done =
      EVP_CipherInit_ex(cipher.get(), EVP_aes_128_cbc(), nullptr, Bytes(key), Bytes(vector), encrypt) &&
      EVP_CipherUpdate(cipher.get(), out, &size, Bytes(bytes), static_cast<int>(bytes.size())) &&
      EVP_CipherFinal_ex(cipher.get(), out + size, &rest);
  if (!done) throw Cipher::Error("The data can't be decrypted.");
  // Decrypting those 32 bytes gives 16 from the update and 4 from the final call, so 20 remain.
  result.resize(static_cast<std::size_t>(size + rest));
  return result;
}

}  // namespace

std::string Cipher::Encrypt(std::string_view bytes, std::string_view key, std::string_view vector) {
  return Run(bytes, key, vector, true);
}

std::string Cipher::Decrypt(std::string_view bytes, std::string_view key, std::string_view vector) {
  return Run(bytes, key, vector, false);
}

std::string Cipher::DeriveKey(std::string_view passphrase, std::string_view salt, int iterations) {
  std::string key(KeySize, '\0');
  const int done = PKCS5_PBKDF2_HMAC_SHA1(
      passphrase.data(), static_cast<int>(passphrase.size()), Bytes(salt), static_cast<int>(salt.size()),
      iterations, static_cast<int>(key.size()), reinterpret_cast<unsigned char*>(key.data()));
  if (!done) throw Error("There is no key for this pass phrase.");
  return key;
}

void Cipher::Wipe(std::string& secret) {
  // This has to come before clear, which only sets the length to 0 and leaves the bytes. Unlike a
  // plain memset, it isn't optimised away.
  OPENSSL_cleanse(secret.data(), secret.size());
  secret.clear();
}
