/*
 * Signs a timestamp and a uid with HMAC-SHA256 and returns the signature as hex text.
 */
#include "core/services/IdentitySignature.h"

#include <openssl/evp.h>
#include <openssl/hmac.h>

#include <stdexcept>

#include "base/text/Hex.h"

namespace Core::Services {

std::string IdentitySignature(const std::string& key, const std::string& uid, const std::string& timestamp) {
  // Timestamp "100" and uid "u1" give "100_u1"; whoever compares signatures must join them in this
  // same order.
  const std::string signedText = timestamp + "_" + uid;
  unsigned char bytes[EVP_MAX_MD_SIZE];
  unsigned size = 0;
  if (key.empty() ||
      !HMAC(EVP_sha256(), key.data(), static_cast<int>(key.size()),
            reinterpret_cast<const unsigned char*>(signedText.data()), signedText.size(), bytes, &size)) {
    throw std::runtime_error("Nothing can be signed without a key.");
  }
  return Hex({reinterpret_cast<const char*>(bytes), size});
}

}  // namespace Core::Services
