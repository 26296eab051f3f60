/*
 * Works out the address of the manifest, fetches it and keeps the parsed result for everyone who
 * asks.
 */
#include "assets/services/ManifestManager.h"

#include "core/config/AppConfig.h"
#include "engine/net/WebRequests.h"
#include "engine/runtime/Runtime.h"
#include "framework/network/UriBuilder.h"

namespace Assets::Services {

std::string ManifestManager::Address() const {
  std::string address = BootConfig->assets()->manifest();
  // Anything that doesn't start with "http" is resolved through the configuration of the build.
  if (!address.starts_with("http")) address = AppConfig::Build().CurrentConfig->AddressOf(address);
  const std::string region = CurrentSession->Region();
  return region.empty() ? address : Qel::Network::UriBuilder(address).AddParam("region", region).ToString();
}

Promise<> ManifestManager::Load() {
  // Starts from a resolved promise so that an exception from `Address` becomes a rejection as
  // well.
  return Promise<>::Resolved()
      .Then(lifetime,
            [this] {
              const std::string address = Address();
              logger.Log("Loading:", address);
              return Runtime::Current().System<WebRequests>().Send(WebRequest::Get(address), lifetime);
            })
      .Then(lifetime,
            [this](const WebAnswer& answer) {
              if (answer.outcome != WebAnswer::Outcome::Done) throw std::runtime_error(answer.error);
              // Assigned only after parsing has succeeded; a bad answer leaves the present
              // manifest in place.
              manifest = Models::AssetManifest::Parse(answer.body);
            })
      .Catch(lifetime, [this](const std::exception& error) {
        logger.Warn("Failed to load:", error.what());
        // Passes the error on after logging, so the caller's failure handler still runs.
        throw;
      });
}

}  // namespace Assets::Services
