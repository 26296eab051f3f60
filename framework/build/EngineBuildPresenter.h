#pragma once

#include "framework/build/AppBuildService.h"

namespace Qel::Build {

// Shows in the lower right corner of a development build what it is: "production/9.1.1".
class EngineBuildPresenter {
 public:
  void Init(const AppBuildConfig& config);
};

}  // namespace Qel::Build
