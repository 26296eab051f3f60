#pragma once

#include "base/collections/List.h"
#include "engine/net/WebRequest.h"

namespace Qel::Remote {

// Accepts only servers with one of the given public keys, written as upper-case hexadecimal digits.
class PinnedCertificatesHandler : public CertificateHandler {
 public:
  explicit PinnedCertificatesHandler(List<std::string> pinnedPublicKeys)
      : pinnedPublicKeys(std::move(pinnedPublicKeys)) {}
  bool ValidateCertificate(std::string_view certificateData) const override;

 private:
  const List<std::string> pinnedPublicKeys;
};

}  // namespace Qel::Remote
