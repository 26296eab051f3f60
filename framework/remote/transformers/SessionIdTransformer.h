/*
 * Keeps one session id, which each request reads and each response may replace.
 */
#pragma once

#include "framework/remote/IActionApi.h"

namespace Qel::Remote::Transformers {

// Sends the session's id with every action, and learns it from the answers.
class SessionIdTransformer : public IActionApiTransformer {
 public:
  explicit SessionIdTransformer(std::string sessionId) : sessionId(std::move(sessionId)) {}

  void TransformRequest(Network::Http::Request& request) override {
    // Until an id is known, the header is left out altogether.
    if (!sessionId.empty()) request.Headers["X-Session-Id"] = sessionId;
  }
  void TransformResponse(const Network::Http::Response& response) override {
    // The spellings are tried in this order and the first one present wins. A response with none
    // of them leaves the current id in place.
    for (const char* field : {"X-Session-Id", "X-SESSION-ID", "x-session-id"}) {
      const std::string* found = response.Headers.Find(std::string_view(field));
      if (!found) continue;
      sessionId = *found;
      return;
    }
  }

 private:
  std::string sessionId;
};

}  // namespace Qel::Remote::Transformers
