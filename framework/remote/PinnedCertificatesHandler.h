#pragma once

#include "base/Log.h"
#include "base/collections/List.h"
#include "engine/net/WebRequest.h"

namespace Qel::Remote {

// Accepts only servers with one of the given public keys, written as upper-case hexadecimal digits.
class PinnedCertificatesHandler : public CertificateHandler {
 public:
  explicit PinnedCertificatesHandler(List<std::string> pinnedPublicKeys)
      : pinnedPublicKeys(std::move(pinnedPublicKeys)) {}
  bool ValidateCertificate(std::string_view certificateData) const override {
    const std::string key = PublicKeyText(certificateData);
    if (pinnedPublicKeys.Contains(key)) return true;
    Log::Warning("[PinnedCertificate] Aborting request, PublicKeyString not matching.\nPKS: " + key);
    return false;
  }

 private:
  const List<std::string> pinnedPublicKeys;
};

}  // namespace Qel::Remote
