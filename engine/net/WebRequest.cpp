/*
 * Builds GET and form requests, and reads the public key out of a certificate.
 */
#include "engine/net/WebRequest.h"

#include <openssl/x509.h>

#include <stdexcept>

#include "base/text/Hex.h"
#include "base/text/Uri.h"

std::string PublicKeyText(std::string_view certificate) {
  auto bytes = reinterpret_cast<const unsigned char*>(certificate.data());
  // `d2i_X509` moves the pointer that it is given, hence the local one. The key below still
  // belongs to `parsed`, so its bytes are turned into text before that is freed.
  std::unique_ptr<X509, decltype(&X509_free)> parsed(
      d2i_X509(nullptr, &bytes, static_cast<long>(certificate.size())), X509_free);
  const ASN1_BIT_STRING* key = parsed ? X509_get0_pubkey_bitstr(parsed.get()) : nullptr;
  if (!key) throw std::runtime_error("The server's certificate can't be read.");
  return UpperHex({reinterpret_cast<const char*>(key->data), static_cast<std::size_t>(key->length)});
}

WebRequest WebRequest::Get(std::string url) {
  WebRequest request;
  request.url = std::move(url);
  return request;
}

WebRequest WebRequest::Form(std::string url, const Dictionary<std::string, std::string>& fields) {
  WebRequest request = Get(std::move(url));
  request.method = "POST";
  request.headers = {{"Content-Type", "application/x-www-form-urlencoded"}};
  for (const auto& [name, value] : fields) {
    // Each field adds at least a '=', so the body is empty only before the first: a = 1 and b = 2
    // give "a=1&b=2".
    if (!request.body.empty()) request.body += '&';
    request.body += UrlEscape(name) + '=' + UrlEscape(value);
  }
  return request;
}
