/*
 * Checks key derivation, encryption and decryption against fixed examples, which FromHex turns
 * from pairs of hex digits into raw bytes.
 */
#include "engine/device/Cipher.h"

#include <gtest/gtest.h>

namespace {

std::string FromHex(std::string_view digits) {
  std::string bytes;
  for (std::size_t i = 0; i < digits.size(); i += 2)
    bytes += static_cast<char>(std::stoi(std::string(digits.substr(i, 2)), nullptr, 16));
  return bytes;
}

// The examples that the standards give.
TEST(Cipher, SpeaksWhatOthersSpeak) {
  EXPECT_EQ(Cipher::DeriveKey("password", "salt", 4096), FromHex("4b2168dee91ae4fd37aa9b734abf93e5"));

  const std::string key = FromHex("2b7e151628aed2a6abf7158809cf4f3c");
  const std::string vector = FromHex("000102030405060708090a0b0c0d0e0f");
  const std::string plain = FromHex("6bc1bee22e409f96e93d7e117393172a");
  const std::string encrypted = Cipher::Encrypt(plain, key, vector);
  // The result may be longer than the 16 bytes of the plain text, so its first block alone is
  // compared with the example.
  EXPECT_EQ(encrypted.substr(0, 16), FromHex("7649abac8119b246cee98e9b12e9197d"));
  EXPECT_EQ(Cipher::Decrypt(encrypted, key, vector), plain);
  // A text that has lost a byte, or has none at all, must raise an error instead of giving a wrong
  // plain text.
  EXPECT_THROW(Cipher::Decrypt(encrypted.substr(1), key, vector), Cipher::Error);
  EXPECT_THROW(Cipher::Decrypt("", key, vector), Cipher::Error);
}

}  // namespace
