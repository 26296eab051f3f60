#pragma once

#include <memory>
#include <string>

#include "base/collections/List.h"

namespace Qel::Build {

// Where a build of the program finds its servers.
struct AppBuildConfig {
  std::string Name;
  std::string BootServer;
  bool IsDevelopment = false;
};

class AppBuildService {
 public:
  std::shared_ptr<AppBuildConfig> CurrentConfig;  // the first one that was registered, unless set
  List<std::shared_ptr<AppBuildConfig>> AvailableConfigs;

  void RegisterConfig(std::shared_ptr<AppBuildConfig> config) {
    if (!CurrentConfig) CurrentConfig = config;
    AvailableConfigs.Add(std::move(config));
  }
};

}  // namespace Qel::Build
