/*
 * Builds web request performers that check the server's certificate with a given handler. The
 * factory holds the handler and gives it to each performer it builds, and the performer attaches
 * it to its requests.
 */
#pragma once

#include <memory>

#include "framework/network/http/EngineRequestPerformer.h"
#include "framework/remote/PinnedCertificatesHandler.h"

namespace Services::Network {

// Requests that only reach a server with one of the known keys.
class CustomCertificateEngineRequestPerformer : public Qel::Network::Http::EngineRequestPerformer {
 public:
  explicit CustomCertificateEngineRequestPerformer(std::shared_ptr<const CertificateHandler> handler)
      : handler(std::move(handler)) {}

 private:
  // Overrides the base class's preparation step; without this line the request would carry no
  // handler from here and the pinning would not apply.
  void PrepareEngineWebRequest(WebRequest& webRequest) override { webRequest.certificateHandler = handler; }
  std::shared_ptr<const CertificateHandler> handler;
};

class PinnedEngineRequestPerformerFactory : public Qel::Network::Http::IRequestPerformerFactory {
 public:
  explicit PinnedEngineRequestPerformerFactory(std::shared_ptr<const CertificateHandler> handler)
      : handler(std::move(handler)) {}
  std::shared_ptr<Qel::Network::Http::IRequestPerformer> Build() override {
    // Each call makes a new performer, but all of them share the one constant handler.
    return std::make_shared<CustomCertificateEngineRequestPerformer>(handler);
  }

 private:
  std::shared_ptr<const CertificateHandler> handler;
};

}  // namespace Services::Network
