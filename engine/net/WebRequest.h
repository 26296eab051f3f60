#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "base/collections/Dictionary.h"

// Decides about a server by its certificate, in place of the usual check, before anything is sent. It runs on
// a network thread, so it may read its own constant data and nothing else. Requests share connections only
// with requests that have the same handler.
class CertificateHandler {
 public:
  virtual ~CertificateHandler() = default;
  virtual bool ValidateCertificate(std::string_view certificate) const = 0;  // X.509, in DER
};

// The public key's bytes of a certificate in DER, as upper-case hexadecimal digits (540 for RSA with 2048
// bits). Throws when the certificate can't be read.
std::string PublicKeyText(std::string_view certificate);

// Takes the body of an answer piece by piece on the main thread, so that it is never held in memory whole.
class WebReceiver {
 public:
  virtual ~WebReceiver() = default;
  // Called before the first piece, when the server tells the length.
  virtual void OnLength(std::uint64_t /*announced*/) {}
  virtual bool OnData(std::string_view piece) = 0;  // false stops the transfer
};

// What to ask a server for. Addresses begin with "http://", "https://" or "file://"; the last is followed by
// a path as the system knows it, with nothing escaped.
struct WebRequest {
  std::string url;
  std::string method = "GET";
  Dictionary<std::string, std::string> headers;
  std::string body;
  std::shared_ptr<const CertificateHandler> certificateHandler;  // none: the system's certificates decide
  std::shared_ptr<WebReceiver> receiver;                         // none: the answer holds the body

  static WebRequest Get(std::string url);
  // The fields URL-encoded in their order; no fields give an empty body.
  static WebRequest Form(std::string url, const Dictionary<std::string, std::string>& fields);
};

struct WebAnswer {
  enum class Outcome {
    Done,             // status below 400
    HttpError,        // status 400 and up, with body, headers and an error text
    ConnectionError,  // only an error text: no connection, refused certificate, time-out, broken transfer
  };
  Outcome outcome = Outcome::ConnectionError;
  int status = 0;
  std::string url;  // the address that has answered, after redirects
  // Names as received; several lines of one name are joined, "Set-Cookie" by ";".
  Dictionary<std::string, std::string> headers;
  std::string body;  // the bytes as they came
  std::string error;
};
