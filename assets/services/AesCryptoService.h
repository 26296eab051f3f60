#pragma once

#include "assets/services/ICryptoService.h"

namespace Assets::Services {

// Encrypts and decrypts with the key that belongs to the app's pass phrase. Encrypted data begins with its
// initialisation vector.
class AesCryptoService : public ICryptoService {
 public:
  AesCryptoService();
  ~AesCryptoService() override;
  std::string Decrypt(std::string_view data) const override;

 private:
  std::string key;
};

}  // namespace Assets::Services
