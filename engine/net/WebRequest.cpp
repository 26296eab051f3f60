#include "engine/net/WebRequest.h"

#include <openssl/x509.h>

#include <stdexcept>

namespace {

constexpr std::string_view UpperHex = "0123456789ABCDEF";

// Everything but letters, digits and "-_.*" is escaped, a blank as "+": the encoding of HTML forms.
void AppendFormText(std::string& out, std::string_view text) {
  for (unsigned char c : text) {
    bool plain = (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') || c == '-' ||
                 c == '_' || c == '.' || c == '*';
    if (plain) {
      out += static_cast<char>(c);
    } else if (c == ' ') {
      out += '+';
    } else {
      out += {'%', UpperHex[c >> 4], UpperHex[c & 15]};
    }
  }
}

}  // namespace

std::string PublicKeyText(std::string_view certificate) {
  auto bytes = reinterpret_cast<const unsigned char*>(certificate.data());
  std::unique_ptr<X509, decltype(&X509_free)> parsed(
      d2i_X509(nullptr, &bytes, static_cast<long>(certificate.size())), X509_free);
  const ASN1_BIT_STRING* key = parsed ? X509_get0_pubkey_bitstr(parsed.get()) : nullptr;
  if (!key) throw std::runtime_error("The server's certificate can't be read.");
  std::string text;
  for (int i = 0; i < key->length; ++i) text += {UpperHex[key->data[i] >> 4], UpperHex[key->data[i] & 15]};
  return text;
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
    if (!request.body.empty()) request.body += '&';
    AppendFormText(request.body, name);
    request.body += '=';
    AppendFormText(request.body, value);
  }
  return request;
}
