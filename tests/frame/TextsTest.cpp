/*
 * Checks that both languages have the same texts and that the keys used by the code, the card
 * catalogue and the cups have one. Collect flattens the JSON files into maps from dotted key to
 * text, which OfClient and OfServer fill for one language. The tests compare these maps with each
 * other, or look up keys that were put together from data or found between quotes in the sources.
 * Folders are given relative to the source folder, where the tests have to run.
 */
#include <gmock/gmock.h>

#include <filesystem>
#include <map>
#include <regex>
#include <set>

#include "backend/catalogue/Catalogue.h"
#include "backend/rules/CupTimetable.h"
#include "base/Json.h"
#include "engine/device/Files.h"

namespace {

namespace fs = std::filesystem;
using Texts = std::map<std::string, std::string>;

// The server's files name the language last, the client's first.
void Collect(const std::string& key, const Value& value, const std::string& language, Texts& texts) {
  // A text ends the walk. By now key holds all the names on the way to it, except the language.
  if (value.Is<std::string>()) {
    texts[key] = value.As<std::string>();
    return;
  }
  // The wanted language adds nothing to the key, the other one is skipped, and any further name is
  // joined with a dot. So en, shop, title and shop, title, en both give shop.title.
  for (const auto& [name, inner] : value.As<ValueDictionary>()) {
    if (name == language)
      Collect(key, inner, language, texts);
    else if (name != "en" && name != "de")
      Collect(key.empty() ? name : key + "." + name, inner, language, texts);
  }
}

Texts OfClient(const std::string& language) {
  Texts texts;
  Collect("", Json::Parse(*Files::Read("resources/Locales/" + language + ".json")), language, texts);
  return texts;
}

Texts OfServer(const std::string& language) {
  Texts texts;
  // The name of the file is the first part of its keys: what stands in errors.json begins with
  // "errors.".
  for (const fs::path file : Files::List("backend/texts"))
    Collect(file.stem(), Json::Parse(*Files::Read(file)), language, texts);
  return texts;
}

// A key "a" with the text "Hi %{name}" gives "a" and "a %{name}", so a placeholder missing in one
// language shows up like a missing key. Order and repetition within a text don't matter.
std::set<std::string> KeysWithPlaceholders(const Texts& texts) {
  std::set<std::string> found;
  for (const auto& [key, text] : texts) {
    found.insert(key);
    for (auto at = text.find("%{"); at != text.npos; at = text.find("%{", at + 1))
      found.insert(key + " " + text.substr(at, text.find('}', at) - at + 1));
  }
  return found;
}

bool HasOneThatBegins(const Texts& texts, const std::string& beginning) {
  // The map is sorted, so keys with this beginning stand together and the first one not less than
  // it decides.
  const auto next = texts.lower_bound(beginning);
  return next != texts.end() && next->first.starts_with(beginning);
}

std::string WithoutComments(std::string source) {
  for (auto at = source.find("// "); at != source.npos; at = source.find("// ", at))
    source.erase(at, source.find('\n', at) - at);
  return source;
}

// What stands in quotes and could be a key, or the beginning of one.
std::vector<std::string> DottedWords(const std::string& source) {
  std::vector<std::string> words;
  for (auto from = source.find('"'); from != source.npos; from = source.find('"', from + 1)) {
    // A word counts only if nothing but these characters stands before the next quote and it has a
    // dot. Closing quotes are tried as openings too, but what follows them, such as a comma and a
    // blank, drops out here.
    const auto to = source.find_first_not_of("@abcdefghijklmnopqrstuvwxyzADGST0123456789_.", from + 1);
    const std::string word = source.substr(from + 1, to - from - 1);
    if (to != source.npos && source[to] == '"' && word.find('.') != word.npos) words.push_back(word);
  }
  return words;
}

}  // namespace

TEST(Texts, BothLanguagesHaveTheSameKeysAndPlaceholders) {
  for (const auto read : {OfClient, OfServer}) {
    std::vector<std::string> inOneOnly;
    // Needs both ranges sorted, which the sets are.
    std::ranges::set_symmetric_difference(KeysWithPlaceholders(read("en")), KeysWithPlaceholders(read("de")),
                                          std::back_inserter(inOneOnly));
    EXPECT_THAT(inOneOnly, testing::IsEmpty());
  }
}

// Keys that are put together while the game runs. The journeys see to the rest of them: they fail at a missing one.
TEST(Texts, WhatTheServerSaysOfCardsAndCupsHasItsText) {
  std::set<std::string> keys;
  const Value catalogue = Backend::Catalogue::Make();
  for (const Value& entry : catalogue.As<ValueDictionary>().Get("cards").As<ValueList>()) {
    const auto& card = entry.As<ValueDictionary>();
    // Pairs a field of the card with the beginning of its key. The edition is listed twice because
    // it needs a text in two places, and an empty field asks for none.
    for (const auto& [name, texts] :
         std::vector<std::pair<std::string, std::string>>{{"sub_type", "card_filter.type."},
                                                          {"edition", "card_filter.type."},
                                                          {"edition", "type.edition."},
                                                          {"collection", "type.collection."},
                                                          {"category", "type.card_category."}})
      if (const auto& word = card.Get(name).As<std::string>(); !word.empty()) keys.insert(texts + word);
  }
  for (const auto& lobby : Backend::Rules::CupLobbies()) {
    for (const auto& cup : lobby.kinds) {
      keys.insert("type.cup." + std::string(cup.brand));
      keys.insert("cups_lobby.cups.item.tip." + std::string(cup.brand));
    }
  }
  // One language is enough, as the test above holds the other to the same keys.
  const Texts texts = OfClient("en");
  for (const std::string& key : keys) EXPECT_TRUE(texts.contains(key)) << key;
}

TEST(Texts, EveryKeyThatIsWrittenDownHasItsText) {
  // These pass without a text: words that end in _url or "additional_info." and words with
  // card_label in them.
  const std::regex downloaded(R"(.*(_url|card_label.*|additional_info\.))");
  const Texts client = OfClient("en");
  Texts both = OfServer("en");
  // Where both have a key the server's text stays, which is no matter here, since only keys are
  // looked up.
  both.insert(client.begin(), client.end());
  int seen = 0;
  for (const std::string folder :
       {"resources", "framework", "core", "assets", "cards", "account", "match", "collection", "shop",
        "social", "meta", "headtohead", "tournament", "shell", "backend"}) {
    const Texts& texts = folder == "backend" ? both : client;
    for (const fs::path& file : fs::recursive_directory_iterator(folder)) {
      if (file.extension() != ".h" && file.extension() != ".cpp" && file.extension() != ".xml") continue;
      for (const std::string& word : DottedWords(WithoutComments(*Files::Read(file)))) {
        const bool isOfTemplate = word.starts_with('@');
        // A word without @ is taken for a key only if some text shares its first part, so a file
        // name like "main.xml" is passed over unless there are texts under "main.". A beginning
        // such as "shop.item." is enough for it, because the rest may be added at run time, while
        // a key after @ has to exist in full.
        if (!isOfTemplate && !HasOneThatBegins(texts, word.substr(0, word.find('.') + 1))) continue;
        ++seen;
        EXPECT_TRUE(isOfTemplate ? texts.contains(word.substr(1))
                                 : HasOneThatBegins(texts, word) || std::regex_match(word, downloaded))
            << word << " in " << file;
      }
    }
  }
  // Without this the test would pass if no key were recognised at all.
  EXPECT_GT(seen, 0);
}
