/*
 * Turns the server's answer into exactly one signal. A build equal to or newer than the wanted
 * version counts as a match, and an error, a missing version or a malformed one counts as a
 * communication error.
 */
#include "core/controllers/VersionController.h"

#include <optional>

#include "core/config/AppConfig.h"

namespace Core::Controllers {

using Qel::Types::SoftwareVersion;

namespace {

std::optional<SoftwareVersion> ReadVersion(const ServerEvent& event) {
  const auto* text = event.o.Get("version").If<std::string>();
  if (event.IsError() || !text) return {};
  try {
    return SoftwareVersion(*text);
  } catch (const std::invalid_argument&) {
    return {};
  }
}

}  // namespace

void VersionController::OnVersion(const ServerEvent& event) {
  const auto wanted = ReadVersion(event);
  if (!wanted) return CommunicationErrorSignal.Dispatch();
  (AppConfig::Version < *wanted ? VersionMismatchSignal : VersionMatchSignal).Dispatch();
}

}  // namespace Core::Controllers
