#pragma once

#include "assets/services/PromisingCache.h"
#include "assets/services/Slots.h"
#include "assets/services/backends/ILoadHelper.h"
#include "framework/logging/Logger.h"

namespace Assets::Services::Backends {

// The process has one, so a bundle that one scene has loaded is there for the next.
class EngineLoadHelper : public ILoadHelper {
 public:
  Promise<Bundle> LoadBundle(const std::string& path) override { return bundles.Get(path); }
  Promise<Bytes> LoadStatic(const std::string& path) override;
  void UnloadBundle(const Bundle& bundle) override { bundles.Remove(bundle->Name()); }

 private:
  Promise<Bundle> ReadBundle(const std::string& path);

  static constexpr int MaxConcurrentLoadRequests = 2;
  const Qel::Logging::Logger logger{"EngineLoadHelper"};
  Slots slots{MaxConcurrentLoadRequests};
  PromisingCache<std::string, Bundle> bundles{[this](const std::string& path) { return ReadBundle(path); }};
  Lifetime lifetime;
};

}  // namespace Assets::Services::Backends
