#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "base/collections/List.h"

namespace Qel::Build {

// Where a build of the program finds its servers.
struct AppBuildConfig {
  std::string Name;
  std::string BootServer;
  bool IsDevelopment = false;

  // Where this path lies on the boot server. Both may bring the "/" between them, or neither.
  std::string AddressOf(std::string_view path) const {
    if (path.starts_with('/')) path.remove_prefix(1);
    return BootServer + (BootServer.ends_with('/') ? "" : "/") + std::string(path);
  }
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
