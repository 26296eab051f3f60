#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "base/Lifetime.h"
#include "base/Promise.h"
#include "engine/net/WebRequest.h"

class Runtime;
class WebLane;

// Sends web requests: `runtime.System<WebRequests>().Send(WebRequest::Get(url), lifetime, done);`
// Each request ends exactly once, on the main thread and never inside the call. It is given up when
// connecting takes more than 30 seconds or the server is silent for 60, by the runtime's unscaled clock.
class WebRequests {
 public:
  using Done = std::function<void(WebAnswer)>;

  explicit WebRequests(Runtime& runtime);
  ~WebRequests();

  // When the lifetime ends first, the request is aborted and `done` is not called. Returns the number for `Abort`.
  std::uint64_t Send(WebRequest request, Lifetime& lifetime, Done done);
  // Sends a request, and promises the answer. The promise is never rejected.
  Promise<WebAnswer> Send(WebRequest request, Lifetime& lifetime) {
    return Promise<WebAnswer>([&](auto resolver) {
      Send(std::move(request), lifetime,
           [resolver](WebAnswer answer) { resolver.Resolve(std::move(answer)); });
    });
  }
  void Abort(std::uint64_t number);  // harmless when it has ended

 private:
  struct Open;

  WebLane& LaneFor(const std::shared_ptr<const CertificateHandler>& handler);
  std::shared_ptr<Open> Take(std::uint64_t number);
  void Step();
  void Step(std::uint64_t number, const std::shared_ptr<Open>& request);

  Runtime& runtime;
  std::map<std::uint64_t, std::shared_ptr<Open>> open;
  std::vector<std::unique_ptr<WebLane>> lanes;  // one for each certificate handler
  std::uint64_t last = 0;
};
