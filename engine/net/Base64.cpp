/*
 * Converts between bytes and Base64 with OpenSSL's block functions, whose sizes need correcting
 * here.
 */
#include "engine/net/Base64.h"

#include <openssl/evp.h>

#include <algorithm>

std::string ToBase64(std::string_view bytes) {
  // The extra byte is for the closing zero that OpenSSL writes: 4 bytes take 8 + 1.
  std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
  int size =
      EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()),
                      reinterpret_cast<const unsigned char*>(bytes.data()), static_cast<int>(bytes.size()));
  text.resize(static_cast<std::size_t>(size));
  return text;
}

std::string FromBase64(std::string text) {
  std::erase_if(text, [](unsigned char sign) { return sign <= ' '; });
  std::string bytes(text.size(), '\0');
  int size =
      EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()),
                      reinterpret_cast<const unsigned char*>(text.data()), static_cast<int>(text.size()));
  auto padding = std::count(text.begin(), text.end(), '=');
  // Padding is decoded as zero bytes: "TQ==" gives 3, less 2 = 1. A failure gives -1 and so an
  // empty result.
  bytes.resize(size < padding ? 0 : static_cast<std::size_t>(size - padding));
  return bytes;
}
