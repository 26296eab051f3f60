#pragma once

#include "assets/services/ICurrentSession.h"
#include "assets/services/IManifestManager.h"
#include "core/models/boot/Config.h"
#include "engine/inject/Injected.h"
#include "framework/logging/Logger.h"

namespace Assets::Services {

// The process has one, so a scene finds the manifest that the one before it has loaded.
class ManifestManager : public Injectable, public IManifestManager {
 public:
  std::shared_ptr<const Models::AssetManifest> Manifest() const override { return manifest; }
  Promise<> Load() override;

 private:
  std::string Address() const;

  Injected<Core::Models::Boot::Config> BootConfig{this};
  Injected<ICurrentSession> CurrentSession{this};
  std::shared_ptr<const Models::AssetManifest> manifest;
  const Qel::Logging::Logger logger{"ManifestManager"};
  Lifetime lifetime;
};

}  // namespace Assets::Services
