/*
 * Serves small HTML files under "/pages/" and builds the addresses that lead clients to them. A
 * request's path is checked and mapped to a file, whose marks, such as "%login%", are then filled
 * with text made for that request. The addresses carry no ".html"; the handler adds it when it
 * looks for the file.
 */
#include "backend/actions/Pages.h"

#include <algorithm>
#include <array>
#include <utility>

#include "backend/GameServer.h"
#include "backend/Secrets.h"
#include "backend/commands/notices/News.h"
#include "backend/commands/notices/Survey.h"
#include "backend/commands/shop/Shop.h"
#include "engine/device/Files.h"

namespace Backend {

// The web pages that the game shows: small files, in one folder for each language.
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

// Moves on past each inserted value, so a value that holds the mark itself, as "&amp;" holds "&",
// isn't replaced again without end. `mark` must not be empty.
std::string Fill(std::string page, const std::string& mark, const std::string& value) {
  for (std::size_t at = 0; (at = page.find(mark, at)) != page.npos; at += value.size())
    page.replace(at, mark.size(), value);
  return page;
}

std::string Escaped(const std::string& text) {
  // The ampersand goes first. Done later, it would also change the "&" of the other replacements
  // and turn "<" into "&amp;lt;".
  return Fill(Fill(Fill(Fill(text, "&", "&amp;"), "<", "&lt;"), ">", "&gt;"), "\"", "&quot;");
}

// For who asks for it, an account that nobody has used yet.
std::string WithNewAccount(GameServer& server, const std::string& page) {
  const std::string password = RandomText(10);
  std::string login;
  // Register refuses a name that is in use, so another is drawn until one is free. Each request
  // for the page registers one more account.
  do {
    login = "player." + RandomText(5);
  } while (!server.accounts.Register(login, password));
  return Fill(Fill(page, "%login%", login), "%password%", password);
}

std::string WithCodes(GameServer& server, const std::string& page) {
  std::string links;
  for (const std::string& code : PrintedCodes(server))
    links += Html::Link(code, "https://brivantor.example/code/" + code);
  return Fill(page, "%codes%", links);
}

std::string Completed(GameServer& server, const std::string& name, const std::string& page) {
  if (name.ends_with("/new-account")) return WithNewAccount(server, page);
  if (name.ends_with("/kiosk")) return WithCodes(server, page);
  // A name such as "de/news" gives the language "de".
  if (name.ends_with("/news")) return Fill(page, "%articles%", NewsAsHtml(server, name.substr(0, 2)));
  return page;
}

}  // namespace

std::string Html::Title(const std::string& text) { return "<h1>" + Escaped(text) + "</h1>\n"; }

std::string Html::Paragraph(const std::string& text) { return "<p>" + Escaped(text) + "</p>\n"; }

std::string Html::Link(const std::string& text, const std::string& address) {
  return "<p><a href=\"" + Escaped(address) + "\">" + Escaped(text) + "</a></p>\n";
}

std::string PageLanguage(const std::string& locale) {
  // The comparison is exact: "de" stays, while "de-DE" or an empty locale gives "en".
  return std::ranges::count(Languages, locale) ? locale : "en";
}

std::string PageAddress(const GameServer& server, const std::string& locale, const std::string& page) {
  return server.Address() + "/pages/" + PageLanguage(locale) + "/" + page;
}

ValueDictionary PageAddresses(const Player& player, const std::string& locale) {
  ValueDictionary addresses{{"survey_url", SurveyAddress(player, locale)}};
  for (const auto& [key, page] : Names) addresses[key] = PageAddress(player.Server(), locale, page);
  return addresses;
}

void AddPages(GameServer& server) {
  server.web.On("/pages/", [&server](const WebCall& call) -> WebReply {
    const std::string name = call.path.substr(std::string_view("/pages/").size());
    // Without dots, a name can't climb out of the folder with "..". Capitals and digits are
    // refused as well and get the same 404 as a page that doesn't exist.
    const bool isPlain = std::ranges::all_of(
        name, [](unsigned char c) { return (c >= 'a' && c <= 'z') || c == '-' || c == '/'; });
    const auto page =
        isPlain && name.size() <= LongestName ? Files::Read(Folder + name + ".html") : std::nullopt;
    if (!page) return {404, "", "text/plain", {}};
    return {200, Completed(server, name, *page), Html::Type, {}};
  });
}

}  // namespace Backend
