/*
 * Decrypts assets with a key that is derived once, when the service is created, and wiped from
 * memory when it is destroyed.
 */
#include "assets/services/AesCryptoService.h"

#include "core/config/AppConfig.h"
#include "engine/device/Cipher.h"

namespace Assets::Services {

namespace Crypto = AppConfig::Assets::Crypto;

AesCryptoService::AesCryptoService()
    : key(Cipher::DeriveKey(Crypto::Passphrase(), Crypto::Salt(), Crypto::Iterations)) {}

AesCryptoService::~AesCryptoService() { Cipher::Wipe(key); }

std::string AesCryptoService::Decrypt(std::string_view data) const {
  if (data.size() < Cipher::KeySize) throw Cipher::Error("The encrypted data is too short.");
  // The first `KeySize` bytes are the initialisation vector, the rest is the cipher text.
  return Cipher::Decrypt(data.substr(Cipher::KeySize), key, data.substr(0, Cipher::KeySize));
}

}  // namespace Assets::Services
