#pragma once

#include <functional>
#include <memory>

#include "base/Lifetime.h"
#include "engine/net/WebRequest.h"
#include "framework/network/http/Request.h"

namespace Qel::Network::Http {

using FinishCallback = std::function<void(const Response&)>;

// Performs one request. The callback comes once, later, on the main thread, unless the lifetime has ended by then; the
// request itself goes on without it, so that a farewell reaches the server.
class IRequestPerformer {
 public:
  virtual ~IRequestPerformer() = default;
  virtual void Perform(const Request& request, Lifetime& lifetime, FinishCallback callback) = 0;
};

class IRequestPerformerFactory {
 public:
  virtual ~IRequestPerformerFactory() = default;
  virtual std::shared_ptr<IRequestPerformer> Build() = 0;
};

class EngineRequestPerformer : public IRequestPerformer {
 public:
  void Perform(const Request& request, Lifetime& lifetime, FinishCallback callback) override;

 protected:
  // Sees every request before it is sent; the place for a check of the server's certificate.
  virtual void PrepareEngineWebRequest(WebRequest& /*webRequest*/) {}
};

}  // namespace Qel::Network::Http
