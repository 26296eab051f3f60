#include "backend/actions/Pages.h"

#include <algorithm>
#include <array>
#include <utility>

#include "backend/GameServer.h"
#include "backend/Secrets.h"
#include "backend/actions/Actions.h"
#include "engine/device/Files.h"
#include "backend/commands/shop/Shop.h"

// The pages that the game shows inside itself: small files, one folder for each language.
namespace {

constexpr const char* Folder = "backend/pages/";
constexpr std::size_t LongestName = 100;
constexpr std::array<std::string_view, 2> Languages{"en", "de"};

constexpr std::array<std::pair<const char*, const char*>, 4> Names{{
    {"rules_url", "rules"},
    {"head_to_head_rules_url", "head-to-head-rules"},
    {"news_url", "news"},
    {"personal_data_url", "personal-data"},
}};

std::string Fill(std::string page, const std::string& mark, const std::string& value) {
  for (std::size_t at; (at = page.find(mark)) != page.npos;) page.replace(at, mark.size(), value);
  return page;
}

// For who asks for it, an account that nobody has used yet.
std::string WithNewAccount(GameServer& server, const std::string& page) {
  const std::string password = RandomText(10);
  std::string login;
  do {
    login = "player." + RandomText(5);
  } while (!server.accounts.Register(login, password));
  return Fill(Fill(page, "%login%", login), "%password%", password);
}

std::string WithCodes(GameServer& server, const std::string& page) {
  std::string links;
  for (const std::string& code : Backend::PrintedCodes(server))
    links += "<p><a href=\"https://brivantor.example/code/" + code + "\">" + code + "</a></p>\n";
  return Fill(page, "%codes%", links);
}

}  // namespace

std::string PageAddress(const GameServer& server, const std::string& locale, const std::string& page) {
  const bool isKnown = std::ranges::find(Languages, locale) != Languages.end();
  return server.Address() + "/pages/" + (isKnown ? locale : "en") + "/" + page;
}

ValueDictionary PageAddresses(const GameServer& server, const std::string& locale) {
  ValueDictionary addresses;
  for (const auto& [key, page] : Names) addresses[key] = PageAddress(server, locale, page);
  return addresses;
}

void AddPages(GameServer& server) {
  server.web.On("/pages/", [&server](const WebCall& call) -> WebReply {
    const std::string name = call.path.substr(std::string_view("/pages/").size());
    const bool isPlain = std::ranges::all_of(
        name, [](unsigned char c) { return (c >= 'a' && c <= 'z') || c == '-' || c == '/'; });
    const auto page =
        isPlain && name.size() <= LongestName ? Files::Read(Folder + name + ".html") : std::nullopt;
    if (!page) return {404, "", "text/plain", {}};
    const std::string body = name.ends_with("/new-account") ? WithNewAccount(server, *page) : name.ends_with("/kiosk") ? WithCodes(server, *page) : *page;
    return {200, body, "text/html; charset=utf-8", {}};
  });
}
