#pragma once

#include <openssl/evp.h>
#include <openssl/x509.h>

#include <memory>
#include <string>

namespace Backend {

// The key and certificate with which the server speaks https. They are made once at random and kept in a file.
class ServerKey {
 public:
  explicit ServerKey(const std::string& file);

  X509* Certificate() const { return certificate.get(); }
  EVP_PKEY* Key() const { return key.get(); }
  std::string PublicText() const;  // what clients pin

 private:
  void Make();
  void Read(const std::string& text);
  std::string Text() const;

  std::shared_ptr<EVP_PKEY> key;
  std::shared_ptr<X509> certificate;
};

}  // namespace Backend
