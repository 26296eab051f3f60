/*
 * Describes the boot answer as one model with a nested model for each section. `Config::Update`
 * checks the data and builds the sections; afterwards callers go through the section getters,
 * which give an empty model instead of null for a section that never came. Each setting has a
 * fallback, and the `IsEmpty` methods tell whether a section says anything useful. `IsValid`
 * builds on them to decide whether the sections needed for a start are there.
 */
#pragma once

#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "framework/models/Model.h"

// What the boot server tells: where everything is.
namespace Core::Models::Boot {

// The fallback ports apply one by one, so an answer may name a single port and leave the others
// out.
struct SmartFoxConfig : Qel::Models::Model {
  std::string host() const { return Val("host", ""); }
  std::string zone() const { return Val("zone", ""); }
  int port() const { return Val("port", 9993); }
  int bluebox_port() const { return Val("bluebox_port", 8080); }
  int bluebox_secure_port() const { return Val("bluebox_secure_port", 8443); }
  int ws_port() const { return Val("ws_port", 8888); }
  int wss_port() const { return Val("wss_port", 8443); }
  bool ws_binary() const { return Val("ws_binary", false); }
  bool secure() const { return Val("secure", false); }
  bool encryption() const { return Val("encryption", false); }
  // Ports don't count, because their fallbacks make them look set even without data. A host or a
  // zone alone is enough to be not empty.
  bool IsEmpty() const { return host().empty() && zone().empty(); }
  std::string ToString() const override;
};

struct AssetsConfig : Qel::Models::Model {
  std::string host() const { return Val("host", ""); }
  std::string manifest() const { return Val("manifest", DefaultManifest); }
  // A manifest set to "" is empty even with a host. Without a host, the default name says nothing,
  // but another name such as "other.json" counts as a setting.
  bool IsEmpty() const { return manifest().empty() || (host().empty() && manifest() == DefaultManifest); }

 private:
  static constexpr const char* DefaultManifest = "manifest.json";
};

struct LocalesConfig : Qel::Models::Model {
  // Builds a new list at each call.
  std::vector<std::string> available() const;
  bool IsEmpty() const { return available().empty(); }
  bool IsLocaleAvailable(std::string_view code) const {
    // Kept in a variable because both iterators must come from the same list; two calls would give
    // two lists. The code must match exactly, including upper and lower case.
    const auto codes = available();
    return std::find(codes.begin(), codes.end(), code) != codes.end();
  }
};

// The notice that ends the game for good.
struct GameOverConfig : Qel::Models::Model {
  std::string text() const { return Val("text", ""); }
  std::string url() const { return Val("url", ""); }
  std::string button_text() const { return Val("button_text", ""); }
  std::string title() const { return Val("title", ""); }
  // The joined text is empty only if all four parts are, so a title alone is enough for
  // `HasGameOver`.
  bool IsEmpty() const { return (text() + url() + button_text() + title()).empty(); }
  bool HasURL() const { return !url().empty(); }
};

struct WebSignupConfig : Qel::Models::Model {
  std::string url() const { return Val("url", ""); }
  bool IsEmpty() const { return url().empty(); }
};

// A feature that the server doesn't mention is off.
struct FeaturesConfig : Qel::Models::Model {
  bool code_redeem() const { return Val("code_redeem", false); }
  bool buy_random_card() const { return Val("buy_random_card", false); }
  bool enter_code_bonus() const { return Val("enter_code_bonus", false); }
  bool web_code_hint() const { return Val("web_code_hint", false); }
  bool scan_qr() const { return Val("scan_qr", false); }
  bool profile_brivantor_token() const { return Val("profile_brivantor_token", false); }
};

struct CorvanConfig : Qel::Models::Model {
  std::string guest_optin_url() const { return Val("guest_optin_url", ""); }
  bool IsEmpty() const { return guest_optin_url().empty(); }
};

// There is one for the whole process. A section that a later answer leaves out stays; only `prefill_code` is
// cleared.
class Config : public Qel::Models::Model {
 public:
  auto smartfox() const { return Section<SmartFoxConfig>("smartfox"); }
  auto assets() const { return Section<AssetsConfig>("assets"); }
  auto locales() const { return Section<LocalesConfig>("locales"); }
  auto game_over() const { return Section<GameOverConfig>("game_over"); }
  auto web_signup() const { return Section<WebSignupConfig>("web_signup"); }
  auto features() const { return Section<FeaturesConfig>("features"); }
  auto corvan() const { return Section<CorvanConfig>("corvan"); }
  std::string prefill_code() const { return Val("prefill_code", ""); }

  // Works before the first update too: the missing section is replaced by an empty one, which
  // gives false.
  bool HasGameOver() const { return !game_over()->IsEmpty(); }
  bool HasWebSignup() const { return !web_signup()->IsEmpty(); }
  // All three sections must say something. A host for the game server and one for the assets
  // aren't enough while the list of locales is empty.
  bool IsValid() const { return !smartfox()->IsEmpty() && !assets()->IsEmpty() && !locales()->IsEmpty(); }

  // Throws, and changes nothing, when anything in the data is of the wrong kind.
  void Update(ApiObject data) override;

 private:
  // The fallback is a new empty model made for the call, so callers can use the result without a
  // null test. Don't write settings into it: it isn't part of the configuration.
  template <class T>
  std::shared_ptr<T> Section(TextKey name) const {
    return Val(name, Make<T>());
  }
};

}  // namespace Core::Models::Boot
