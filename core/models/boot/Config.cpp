#include "core/models/boot/Config.h"

#include <stdexcept>

namespace Core::Models::Boot {

std::vector<std::string> LocalesConfig::available() const {
  std::vector<std::string> codes;
  for (const Value& code : Get<ValueList>("available")) {
    if (auto* text = code.If<std::string>()) codes.push_back(*text);
  }
  return codes;
}

namespace {

void CheckSections(const Qel::Remote::ApiObject& data) {
  for (const char* name :
       {"smartfox", "assets", "locales", "game_over", "web_signup", "features", "corvan"}) {
    if (data.Has(name) && !data.Get(name).Is<Qel::Remote::ApiObject>()) {
      throw std::invalid_argument(std::string("The boot configuration's section is no object: ") + name);
    }
  }
  const auto* locales = data.Get("locales").If<Qel::Remote::ApiObject>();
  if (locales && locales->Has("available") && !locales->Get("available").Is<ValueList>()) {
    throw std::invalid_argument("The boot configuration has no list of locales");
  }
}

}  // namespace

void Config::Update(Qel::Remote::ApiObject data) {
  CheckSections(data);
  Nest<SmartFoxConfig>(data, "smartfox");
  Nest<AssetsConfig>(data, "assets");
  Nest<LocalesConfig>(data, "locales");
  Nest<GameOverConfig>(data, "game_over");
  Nest<WebSignupConfig>(data, "web_signup");
  Nest<FeaturesConfig>(data, "features");
  Nest<CorvanConfig>(data, "corvan");
  if (!data.Has("prefill_code")) data["prefill_code"] = nullptr;
  Model::Update(std::move(data));
}

}  // namespace Core::Models::Boot
