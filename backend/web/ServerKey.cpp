/*
 * Loads a private key and its certificate from one PEM file, or makes a self-signed pair and saves
 * it there. The constructor does all of this, so later calls only read the pair, which stays the
 * same across restarts while the file remains readable.
 */
#include "backend/web/ServerKey.h"

#include <openssl/pem.h>
#include <openssl/rsa.h>

#include <stdexcept>

#include "engine/device/Files.h"
#include "engine/net/WebRequest.h"

namespace Backend {

namespace {

std::shared_ptr<BIO> Memory(const std::string& text = "") {
  std::shared_ptr<BIO> memory(BIO_new(BIO_s_mem()), BIO_free);
  BIO_write(memory.get(), text.data(), static_cast<int>(text.size()));
  return memory;
}

}  // namespace

ServerKey::ServerKey(const std::string& file) {
  if (auto text = Files::Read(file)) Read(*text);
  // If either half can't be read, both are replaced, because a certificate fits only the key it
  // was made for.
  if (key && certificate) return;
  Make();
  Files::Write(file, Text(), Files::Readers::Owner);
}

void ServerKey::Read(const std::string& text) {
  auto memory = Memory(text);
  // Each read continues where the last one ended, so the order must match `Text`: key first, then
  // certificate.
  key.reset(PEM_read_bio_PrivateKey(memory.get(), nullptr, nullptr, nullptr), EVP_PKEY_free);
  certificate.reset(PEM_read_bio_X509(memory.get(), nullptr, nullptr, nullptr), X509_free);
}

std::string ServerKey::Text() const {
  auto memory = Memory();
  PEM_write_bio_PrivateKey(memory.get(), Key(), nullptr, nullptr, 0, nullptr, nullptr);
  PEM_write_bio_X509(memory.get(), Certificate());
  char* text = nullptr;
  auto size = BIO_get_mem_data(memory.get(), &text);
  // The bytes belong to the memory object, so they are copied before it goes.
  return std::string(text, static_cast<std::size_t>(size));
}

void ServerKey::Make() {
  key.reset(EVP_RSA_gen(2048), EVP_PKEY_free);
  certificate.reset(X509_new(), X509_free);
  X509* made = Certificate();
  X509_set_version(made, X509_VERSION_3);
  ASN1_INTEGER_set(X509_get_serialNumber(made), 1);
  // Starting a day back keeps it valid for a clock that runs slightly behind.
  X509_gmtime_adj(X509_getm_notBefore(made), -24 * 3600);
  X509_gmtime_adj(X509_getm_notAfter(made), 3650L * 24 * 3600);
  X509_NAME_add_entry_by_txt(X509_get_subject_name(made), "CN", MBSTRING_ASC,
                             reinterpret_cast<const unsigned char*>("127.0.0.1"), -1, -1, 0);
  X509_set_issuer_name(made, X509_get_subject_name(made));
  X509_set_pubkey(made, Key());
  // Signing comes last because the signature covers the fields set above.
  if (!key || !X509_sign(made, Key(), EVP_sha256()))
    throw std::runtime_error("The server's key can't be made.");
}

std::string ServerKey::PublicText() const {
  unsigned char* bytes = nullptr;
  int size = i2d_X509(Certificate(), &bytes);
  std::string certificateBytes(reinterpret_cast<char*>(bytes), static_cast<std::size_t>(size));
  OPENSSL_free(bytes);
  return PublicKeyText(certificateBytes);
}

}  // namespace Backend
