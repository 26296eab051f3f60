/*
 * Covers the way of a translated text from the JSON file to the screen. JsonReader flattens a file
 * into dotted keys, Mapping picks the row for a language, and Babel puts the locale before the
 * key, asks a chain of backends and fills in the placeholders.
 */
#include <gmock/gmock.h>

#include "framework/i18n/Babel.h"
#include "framework/i18n/Mapping.h"
#include "framework/i18n/backends/ChainBackend.h"
#include "framework/i18n/backends/JsonReader.h"
#include "framework/i18n/backends/MissingBackend.h"

using namespace Qel::I18n;
using namespace Qel::I18n::Backends;
using Texts = Dictionary<std::string, std::string>;

TEST(LocaleFile, BecomesFlatAndForgivesMistakes) {
  // Nested keys are joined by dots and array items count from 0. Numbers keep their spelling, null
  // leaves no entry, the last of two equal keys wins, and half a surrogate pair becomes U+FFFD.
  const struct {
    const char* json;
    Texts texts;
  } cases[] = {
      {R"({"en": {"menu": {"title": "Play", "items": ["a", {"b": "c"}]}}})",
       {{"en.menu.title", "Play"}, {"en.menu.items.0", "a"}, {"en.menu.items.1.b", "c"}}},
      {R"({"n": -1.50e3, "yes": true, "none": null, "no": false})",
       {{"n", "-1.50e3"}, {"yes", "true"}, {"no", "false"}}},
      {R"({"a": "\"\\\/\n\x\u00e9\uD83D\uDE00\uD83D"})", {{"a", "\"\\/\né😀\uFFFD"}}},
      {R"({"a": "1", "a": "2"} and more)", {{"a", "2"}}},
      {R"({"a": {"b" "c": "lost"}, "d": "gone"})", {{"c", "lost"}}},
      {R"({"a": "open end)", {{"a", "open end"}}},
      {R"({"a": ["x", : "y"], "b": "z"})", {{"a.0", "x"}}},
      {"{\"a\":\u00A0{\u202F\"b\": 7\u00A0},\n\u00A0\"c\": \"x\u00A0y\"}", {{"a.b", "7"}, {"c", "x\u00A0y"}}},
      {"", {}},
      {"[", {}},
  };
  for (const auto& [json, texts] : cases) EXPECT_EQ(JsonReader::Parse(json), texts) << json;

  for (const std::string broken :
       {R"("bare")", R"({"a": "\u00g1"})", R"({"a": "\u00)", "{\"a\": \"\xff\"}"}) {
    EXPECT_ANY_THROW(JsonReader::Parse(broken)) << broken;
  }
  // Nesting this deep has to end in an error rather than exhaust the stack.
  EXPECT_ANY_THROW(JsonReader::Parse(std::string(1'000'000, '[')));
}

TEST(LocaleMapping, TheFirstRowThatFitsCounts) {
  EXPECT_EQ(Mapping::KnownLocales().size(), 44);
  EXPECT_EQ(Mapping::FromEngine(SystemLanguage::Portuguese).QelValue, "pt-BR");
  EXPECT_EQ(Mapping::FromQel("pt").CultureValue, "pt-PT");
  // Catalan shares the Spanish texts but keeps its own culture for numbers and dates.
  EXPECT_EQ(Mapping::FromEngine(SystemLanguage::Catalan).QelValue, "es");
  EXPECT_EQ(Mapping::FromEngine(SystemLanguage::Catalan).CultureValue, "ca-ES");
  EXPECT_EQ(&Mapping::FromQel("EN"), &Mapping::FallbackLocale());
  EXPECT_EQ(&Mapping::FromEngine(SystemLanguage::ChineseTraditional), &Mapping::FallbackLocale());
  EXPECT_NE(&Mapping::FromEngine(SystemLanguage::Unknown), &Mapping::FallbackLocale());
}

namespace {

// A backend in memory that also notes each locale it is asked to change to.
struct Shelf : IBackend {
  explicit Shelf(Texts texts) : texts(std::move(texts)) {}
  std::optional<std::string> Get(const std::string& key) const override {
    return Has(key) ? std::optional(texts.Get(key)) : std::nullopt;
  }
  bool Has(const std::string& key) const override { return texts.ContainsKey(key); }
  void ChangeLocale(const Locale& locale) override { asked.push_back(locale.QelValue); }
  Texts texts;
  std::vector<std::string> asked;
};

}  // namespace

TEST(Babel, GivesTextsOfTheCurrentLocale) {
  auto first = std::make_shared<Shelf>(Texts{{"en.a", "near"}, {"de.a", "nah"}});
  auto second = std::make_shared<Shelf>(Texts{{"en.a", "far"}, {"en.b", "Hi %{name}, {{n}} new"}});
  Babel babel(std::make_shared<ChainBackend>(
      std::vector<std::shared_ptr<IBackend>>{first, second, std::make_shared<MissingBackend>()}));

  EXPECT_EQ(babel.Get("a"), "near");
  EXPECT_EQ(babel.Get("b", "name", "Ann", "n", 3), "Hi Ann, 3 new");
  // A placeholder without a value shows its name in angle brackets.
  EXPECT_EQ(babel.Get("b", {{"n", "3"}}), "Hi <name>, 3 new");
  EXPECT_EQ(babel.Localize(12.5), "12.5");

  babel.SetLocaleFromQel("de");
  EXPECT_EQ(babel.Get("a"), "nah");
  // Neither shelf has "de.b", so the last backend in the chain answers with the full key, while
  // Has() still says no.
  EXPECT_EQ(babel.Get("b"), "de.b");
  EXPECT_FALSE(babel.Has("b"));
  EXPECT_EQ(babel.Localize(12.5), "12,5");
  EXPECT_EQ(babel.Localize(12345, "##,0"), "12.345");

  const Locale foreign = Mapping::FromQel("en");
  // A copy of a known row is refused, and the current locale stays "de".
  babel.SetCurrentLocale(foreign);
  EXPECT_EQ(babel.CurrentLocale().QelValue, "de");
  babel.SetLocaleFromQel("de");
  // "en" comes from the start. Choosing "de" a second time asks the backends again, whereas the
  // refused copy never reached them.
  EXPECT_THAT(first->asked, testing::ElementsAre("en", "de", "de"));
}
