#include "framework/hardware/DynamicLinkService.h"

#include <algorithm>

#include "engine/device/Desktop.h"
#include "engine/runtime/Runtime.h"

namespace Qel::Hardware {

CloudDynamicLinkService::CloudDynamicLinkService(Runtime& runtime) {
  runtime.System<Desktop>().LinkReceived.AddListener(lifetime, this, &CloudDynamicLinkService::Receive);
}

std::shared_ptr<CloudDynamicLinkService> CloudDynamicLinkService::Instance() {
  return {std::shared_ptr<void>(), &Runtime::Current().System<CloudDynamicLinkService>()};
}

void CloudDynamicLinkService::Receive(const std::string& link, const std::string& /*matchStrength*/) {
  const auto uri = Uri::Parse(link);
  if (!uri) return;
  // Links can hold codes and tokens, so only where it leads is logged.
  logger.Log([&] { return "Received dynamic link: " + uri->scheme + "://" + uri->host; });
  if (std::ranges::find(alreadyHandled, *uri) != alreadyHandled.end()) return;
  alreadyHandled.push_back(*uri);
  LastUrl = uri;
  ChangeSignal.Dispatch();
}

}  // namespace Qel::Hardware
