/*
 * Accepts a certificate when the text of its public key exactly equals a pinned entry; otherwise
 * logs that key and refuses.
 */
#include "framework/remote/PinnedCertificatesHandler.h"

#include "base/Log.h"

bool Qel::Remote::PinnedCertificatesHandler::ValidateCertificate(std::string_view certificateData) const {
  const std::string key = PublicKeyText(certificateData);
  if (pinnedPublicKeys.Contains(key)) return true;
  Log::Warning("[PinnedCertificate] Aborting request, PublicKeyString not matching.\nPKS: " + key);
  return false;
}
