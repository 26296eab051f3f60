#pragma once

#include <optional>
#include <vector>

#include "base/signals/Signal.h"
#include "base/text/Uri.h"
#include "framework/logging/Logger.h"

class Runtime;

namespace Qel::Hardware {

// Links into the program that the player followed while it runs. Each counts once in a run of the program.
class IDynamicLinkService {
 public:
  virtual ~IDynamicLinkService() = default;
  Signal<> ChangeSignal;
  std::optional<Uri> LastUrl;
};

class CloudDynamicLinkService : public IDynamicLinkService {
 public:
  explicit CloudDynamicLinkService(Runtime& runtime);
  static std::shared_ptr<CloudDynamicLinkService> Instance();  // the one of the process

 private:
  void Receive(const std::string& link, const std::string& matchStrength);

  Lifetime lifetime;
  std::vector<Uri> alreadyHandled;
  Logging::Logger logger{"CloudDynamicLinkService"};
};

}  // namespace Qel::Hardware
