/*
 * Takes in the answer of the boot server and prints or lists parts of it. An update runs in a
 * fixed order: empty sections are put right, the kinds of all values are checked against a sample,
 * the sections become models, and only then does the base class store the result. A failed check
 * therefore leaves the earlier configuration as it was.
 */
#include "core/models/boot/Config.h"

#include "base/Json.h"
#include "framework/models/Shape.h"

#include <stdexcept>

namespace Core::Models::Boot {

std::string SmartFoxConfig::ToString() const {
  // Starts with a space, so that the numbers can be joined without separators. `secure` is written
  // separately, because `std::to_string` would print it as 1 or 0.
  const auto part = [](const char* name, auto value) {
    return " " + std::string(name) + ": " + std::to_string(value);
  };
  return "<SmartFoxConfig host: " + host() + " zone: " + zone() + part("port", port()) +
         part("bluebox_port", bluebox_port()) + part("bluebox_secure_port", bluebox_secure_port()) +
         part("ws_port", ws_port()) + part("wss_port", wss_port()) +
         " secure: " + (secure() ? "True" : "False") + ">";
}

std::vector<std::string> LocalesConfig::available() const {
  std::vector<std::string> codes;
  for (const Value& code : Get<ValueList>("available")) {
    // Entries that aren't text are skipped, so the result can be shorter than the stored list.
    if (auto* text = code.If<std::string>()) codes.push_back(*text);
  }
  return codes;
}

namespace {

void Check(const ApiObject& data) {
  // Only the kinds of these values matter, not the values themselves: a port of 0 stands for any
  // number. It is parsed once, at the first check. A new setting belongs here as well as in its
  // getter.
  static const Value shape = Json::Parse(R"({
    "smartfox": {"host": "", "zone": "", "port": 0, "bluebox_port": 0, "bluebox_secure_port": 0, "ws_port": 0,
                 "wss_port": 0, "ws_binary": false, "secure": false, "encryption": false},
    "assets": {"host": "", "manifest": ""},
    "locales": {"available": []},
    "game_over": {"text": "", "url": "", "button_text": "", "title": ""},
    "web_signup": {"url": ""},
    "features": {"code_redeem": false, "buy_random_card": false, "enter_code_bonus": false,
                 "web_code_hint": false, "scan_qr": false, "profile_brivantor_token": false},
    "corvan": {"guest_optin_url": ""},
    "prefill_code": ""})");
  if (const std::string wrong = Qel::Models::Misfit(data, shape); !wrong.empty())
    throw std::invalid_argument("The boot configuration has a value of the wrong kind: " + wrong);
}

}  // namespace

void Config::Update(ApiObject data) {
  // Some servers write an empty section as a list.
  for (const char* section : {"game_over", "web_signup", "features", "corvan"})
    if (data.Get(section) == Value(ValueList())) data[section] = ApiObject();
  // Has to follow the loop, since an empty list where the sample has an object would be refused,
  // and to precede the nesting, since the sample describes raw data.
  Check(data);
  Nest<SmartFoxConfig>(data, "smartfox");
  Nest<AssetsConfig>(data, "assets");
  Nest<LocalesConfig>(data, "locales");
  Nest<GameOverConfig>(data, "game_over");
  Nest<WebSignupConfig>(data, "web_signup");
  Nest<FeaturesConfig>(data, "features");
  Nest<CorvanConfig>(data, "corvan");
  // Without this null, a code from an earlier answer would outlive an answer that has none.
  if (!data.Has("prefill_code")) data["prefill_code"] = nullptr;
  Model::Update(std::move(data));
}

}  // namespace Core::Models::Boot
