/*
 * Checks the text helpers against tables of inputs and expected results: numbers, dates and
 * sorting by culture, filling of placeholders, parsing and escaping of URIs, and UTF-8. The tests
 * share no variables, so each can run alone.
 */
#include <gtest/gtest.h>

#include "base/text/Culture.h"
#include "base/text/Placeholders.h"
#include "base/text/Uri.h"
#include "base/text/Utf8.h"

namespace {

TEST(Culture, WritesNumbers) {
  struct Case {
    const char* culture;
    double number;
    const char* pattern;
    const char* text;
  };
  // Grouping comes from the pattern, so 1234567 without one stays whole. 0.25 becomes 0,3, a half
  // rounded away from zero, and an unknown culture writes a plain point.
  for (const Case& c : std::initializer_list<Case>{
           {"", 12.5, "", "12.5"},
           {"de-DE", 12.5, "", "12,5"},
           {"de-DE", 1234567, "", "1234567"},
           {"en-US", 12345, "##,0", "12,345"},
           {"es-ES", 1234, "##,0", "1.234"},
           {"en-US", 0, "##,0", "0"},
           {"en-US", -1234.5, "#,#0.00", "–1,234.50"},
           {"de-DE", 0.25, "#,#0.0", "0,3"},
           {"el-GR", 42, "000000", "000042"},
           {"xx-nobody", 0.5, "", "0.5"},
       })
    EXPECT_EQ(Culture(c.culture).Format(c.number, c.pattern), c.text) << c.culture << " " << c.pattern;
  // Widened to double, 0.1f would show digits beyond the 0.1, so the float needs its own shortest
  // text.
  EXPECT_EQ(Culture("de-DE").Format(0.1f), "0,1");
}

TEST(Culture, SortsAsItsDictionariesDo) {
  EXPECT_TRUE(Culture("en-GB").SortsBefore("apple", "Banana"));
  EXPECT_FALSE(Culture("en-GB").SortsBefore("apple", "apple"));
  // German files Ö with O, ahead of P; Swedish puts it after Z.
  EXPECT_TRUE(Culture("de-DE").SortsBefore("Öl", "Pass"));
  EXPECT_FALSE(Culture("sv-SE").SortsBefore("Öl", "Pass"));
}

TEST(Culture, WritesDates) {
  std::tm parts{};
  parts.tm_year = 126;
  // Counted from 0, so 4 is May, while MonthName below counts from 1.
  parts.tm_mon = 4;
  parts.tm_mday = 7;
  parts.tm_hour = 9;
  parts.tm_min = 5;
  // -1 leaves it to mktime whether summer time applies.
  parts.tm_isdst = -1;
  const auto time = std::chrono::system_clock::from_time_t(std::mktime(&parts));
  EXPECT_EQ(Culture("de-DE").Format(time, "MMMM dd - H:mm"), "Mai 07 - 9:05");
  EXPECT_EQ(Culture("pl-PL").MonthName(5), "maj");
  EXPECT_EQ(Culture().MonthName(12), "December");
}

TEST(Placeholders, AreFilledFromLeftToRight) {
  // The value of name looks like a placeholder itself and must come out as it is: filled text
  // isn't scanned again.
  const Dictionary<std::string, std::string> values{{"name", "{{n}}"}, {"n", "3"}, {"a b", "c"}};
  for (auto [text, filled] : std::initializer_list<std::pair<const char*, const char*>>{
           {"Hi %{name}, {{n}} new", "Hi {{n}}, 3 new"},
           {"%{n}} {{n} {{a b}}", "3 3 c"},
           {"{{nobody}} 100% {} {{}} %{", "<nobody> 100% {} {{}} %{"},
       })
    EXPECT_EQ(FillPlaceholders(text, values), filled);
}

TEST(Uri, KeepsItsPartsOnBothWays) {
  const std::string text = "https://ann@kiel.example:8080/a/b?c=d&e=f#g";
  const auto uri = Uri::Parse(text);
  ASSERT_TRUE(uri);
  EXPECT_EQ(uri->user, "ann");
  EXPECT_EQ(uri->host, "kiel.example");
  EXPECT_EQ(uri->port, 8080);
  EXPECT_EQ(uri->path, "/a/b");
  EXPECT_EQ(uri->query, "c=d&e=f");
  EXPECT_EQ(uri->ToString(), text);
  EXPECT_EQ(Uri::Parse("mailto:ann@kiel.example")->path, "ann@kiel.example");
  // Equality ignores the case of scheme and host as well as the fragment, and fills in port 80 and
  // the path "/".
  EXPECT_EQ(Uri::Parse("HTTP://Kiel.example"), Uri::Parse("http://kiel.example:80/#top"));
  EXPECT_NE(Uri::Parse("http://kiel.example/a"), Uri::Parse("http://kiel.example/A"));
  for (const char* bad :
       {"", "kiel.example", "://a", "http://a b", "http://a:x/", "http://a:70000", "1http://a", "a\n:b"})
    EXPECT_FALSE(Uri::Parse(bad)) << bad;
}

TEST(Uri, EscapesTexts) {
  EXPECT_EQ(UrlEscape("a b&ö+"), "a+b%26%C3%B6%2B");
  EXPECT_EQ(UrlUnescape("a+b%26%c3%B6%2B"), "a b&ö+");
  // An escape without two hex digits stays as written.
  EXPECT_EQ(UrlUnescape("100%,%4,%zz%"), "100%,%4,%zz%");
}

TEST(Utf8, CountsUnitsAndCharacters) {
  const std::string ball = "ö⚽🏆";
  // One unit each for the first two characters and a surrogate pair for the cup: 1 + 1 + 2.
  EXPECT_EQ(ToUtf16(ball).size(), 4u);
  EXPECT_EQ(ToCodePoints(ball).size(), 3u);
  EXPECT_EQ(FromCodePoints(ToCodePoints(ball)), ball);
  EXPECT_TRUE(IsUtf8(ball));
  EXPECT_FALSE(IsUtf8("\xC0\xAF"));
  EXPECT_FALSE(IsUtf8(ball.substr(1)));
  // Moves the bad byte through the offsets 0 to 19, which also tries a check that reads several
  // bytes at once.
  for (int length = 0; length < 20; ++length) {
    EXPECT_TRUE(IsUtf8(std::string(length, 'a')));
    EXPECT_FALSE(IsUtf8(std::string(length, 'a') + "\xFF" + std::string(length, 'b')));
  }
}

}  // namespace
