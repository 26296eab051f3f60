/*
 * Writes one text, fixed at construction, into two headers of each request.
 */
#pragma once

#include "framework/remote/IActionApi.h"

namespace Qel::Remote::Transformers {

// Adds the user agent to every action.
class UserAgentTransformer : public IActionApiTransformer {
 public:
  explicit UserAgentTransformer(std::string userAgent) : userAgent(std::move(userAgent)) {}

  void TransformRequest(Network::Http::Request& request) override {
    // The assignment replaces a value that is already there, so this text wins over one set
    // earlier.
    request.Headers["User-Agent"] = userAgent;
    request.Headers["X-User-Agent"] = userAgent;
  }

 private:
  std::string userAgent;
};

}  // namespace Qel::Remote::Transformers
