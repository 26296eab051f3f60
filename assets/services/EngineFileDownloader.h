#pragma once

#include "assets/services/IFileDownloader.h"
#include "base/collections/Dictionary.h"
#include "engine/inject/Injected.h"
#include "framework/logging/Logger.h"
#include "framework/remote/PinnedCertificatesHandler.h"

namespace Assets::Services {

// The process has one: no two downloads may write one file, whatever scenes they come from.
class EngineFileDownloader : public Injectable, public IFileDownloader {
 public:
  Promise<> Download(const std::string& url, const std::string& path) override;
  bool IsWriting(const std::string& path) const override { return running.ContainsKey(path); }

 private:
  Promise<> Fetch(const std::string& url, const std::string& temporary, const Promise<>::Resolver& progress);

  Injected<Qel::Remote::PinnedCertificatesHandler> CertificatesHandler{this, Kept};
  Dictionary<std::string, Promise<>> running;  // by temporary name
  const Qel::Logging::Logger logger{"FileDownloader"};
  Lifetime lifetime;
};

}  // namespace Assets::Services
