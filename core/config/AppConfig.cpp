/*
 * Reads the values that are not compiled in from the settings, and builds the service that knows
 * the running build. The functions look a value up at each call; only the build service is kept.
 */
#include "core/config/AppConfig.h"

#include "base/Value.h"
#include "engine/device/Settings.h"
#include "engine/runtime/Runtime.h"

namespace AppConfig {

namespace {

// Gives `otherwise` when the key is not set. The caller's argument is evaluated in either case.
std::string Setting(const char* key, std::string otherwise = "") {
  return Runtime::Current().System<Settings>().Get<std::string>(key, std::move(otherwise));
}

}  // namespace

Qel::Build::AppBuildService& Build() {
  struct Builds {
    Qel::Build::AppBuildService service;
    explicit Builds(Runtime& runtime) {
      service.RegisterConfig(std::make_shared<Qel::Build::AppBuildConfig>(
          "production", Setting("boot_server"), runtime.System<Machine>().debugBuild));
    }
  };
  return Runtime::Current().System<Builds>().service;
}

std::vector<std::string> PinnedPublicKeys() {
  std::vector<std::string> keys;
  for (const Value& key : Runtime::Current().System<Settings>().Get<ValueList>("pinned_public_keys", {})) {
    // Entries that are not text are skipped, so the result can be shorter than the list or empty.
    if (auto* text = key.If<std::string>()) keys.push_back(*text);
  }
  return keys;
}

// Falls back in steps: `studio_website`, then `website`, then the boot server of the current
// build.
std::string StudioWebsite() { return Setting("studio_website", WebViews::FallbackUrl()); }
std::string Assets::Crypto::Passphrase() { return Setting("assets_passphrase"); }
std::string Assets::Crypto::Salt() { return Setting("assets_salt"); }
std::string WebViews::FallbackUrl() { return Setting("website", Build().CurrentConfig->BootServer); }
std::string IAP::GooglePublicKey() { return Setting("store_public_key"); }
std::string Gigya::ApiDomain() { return Setting("identity_domain"); }
std::string Gigya::ApiKey() { return Setting("identity_key"); }
std::string Ocr::ApiEndpoint() { return Setting("ocr_endpoint"); }
std::string Ocr::ApiToken() { return Setting("ocr_token"); }

}  // namespace AppConfig
