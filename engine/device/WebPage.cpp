/*
 * Turns a page's markup into a flat list of titles, texts and links. Reader walks the input once
 * from front to back: text between tags gathers in one running part, and a tag that breaks the
 * flow closes that part and begins the next. Entities are decoded when a part is closed, after
 * tags are split off and blanks joined, so an escaped bracket can't become a tag and a
 * non-breaking space isn't merged with others.
 */
#include "engine/device/WebPage.h"

#include <algorithm>
#include <cctype>
#include <charconv>

#include "base/text/Case.h"
#include "base/text/Utf8.h"

namespace {

bool IsBlank(char c) { return c == ' ' || (c >= '\t' && c <= '\r'); }

// "&amp;" and its kind. What isn't known stays as it is.
std::string Decode(std::string_view text) {
  static constexpr std::pair<std::string_view, std::string_view> names[] = {
      {"amp", "&"}, {"lt", "<"}, {"gt", ">"}, {"quot", "\""}, {"apos", "'"}, {"nbsp", "\u00a0"}};
  std::string result;
  while (!text.empty()) {
    const std::size_t start = std::min(text.find('&'), text.size());
    result += text.substr(0, start);
    text.remove_prefix(start);
    // The semicolon must be among the first 12 characters, counted from the ampersand. Otherwise
    // the ampersand is plain text, and reading goes on behind it.
    const std::size_t end = text.substr(0, 12).find(';');
    if (end == std::string_view::npos) {
      result += text.substr(0, 1);
      text.remove_prefix(std::min<std::size_t>(1, text.size()));
      continue;
    }
    const std::string_view name = text.substr(1, end - 1);
    const auto known = std::ranges::find(names, name, [](const auto& entry) { return entry.first; });
    // Stays 0 when the digits are missing or overflow, which gives U+FFFD, as a code above
    // 0x10FFFF does. "#x41" has the digits "41" in base 16: 65, the letter A.
    std::uint32_t code = 0;
    if (known != std::end(names)) {
      result += known->second;
    } else if (name.starts_with('#')) {
      const bool hex = name.size() > 1 && (name[1] == 'x' || name[1] == 'X');
      const std::string_view digits = name.substr(hex ? 2 : 1);
      std::from_chars(digits.data(), digits.data() + digits.size(), code, hex ? 16 : 10);
      const auto character = static_cast<char32_t>(code && code < 0x110000 ? code : 0xFFFD);
      result += FromCodePoints({&character, 1});
    } else {
      result += text.substr(0, end + 1);
    }
    // The result isn't read again, so "&amp;lt;" becomes "&lt;" and no further.
    text.remove_prefix(end + 1);
  }
  return result;
}

// `wanted` must be in lower case, because names are lowered before they are compared. The first
// match counts; without one the result is empty.
std::string Attribute(std::string_view tag, std::string_view wanted) {
  for (std::size_t at = tag.find_first_of(" \t\r\n"); at < tag.size();) {
    at = tag.find_first_not_of(" \t\r\n/", at);
    const std::size_t equals = tag.find_first_of("= \t\r\n", at);
    if (equals >= tag.size()) break;
    const std::string name = ToLowerCase(tag.substr(at, equals - at));
    at = equals;
    if (tag[equals] != '=') continue;
    const char quote = equals + 1 < tag.size() ? tag[equals + 1] : ' ';
    const bool quoted = quote == '"' || quote == '\'';
    const std::size_t start = equals + (quoted ? 2 : 1);
    // A quote that isn't closed takes the rest of the tag.
    const std::size_t end =
        std::min(quoted ? tag.find(quote, start) : tag.find_first_of(" \t\r\n", start), tag.size());
    if (name == wanted) return Decode(tag.substr(std::min(start, end), end - std::min(start, end)));
    at = end + 1;
  }
  return "";
}

class Reader {
 public:
  WebPage page;

  void Read(std::string_view html) {
    while (!html.empty()) {
      const std::size_t open = std::min(html.find('<'), html.size());
      AddText(html.substr(0, open));
      html.remove_prefix(open);
      if (html.empty()) break;
      if (html.starts_with("<!--")) {
        // Without an end mark the minimum is size - 3, so the whole rest is dropped.
        html.remove_prefix(std::min(html.find("-->"), html.size() - 3) + 3);
        continue;
      }
      const std::size_t close = std::min(html.find('>'), html.size());
      const std::string_view tag = html.substr(1, std::max<std::size_t>(close, 1) - 1);
      html.remove_prefix(std::min(close + 1, html.size()));
      const std::string name = ToLowerCase(tag.substr(0, tag.find_first_of(" \t\r\n")));
      if (name == "script" || name == "style" || name == "title") {
        const std::string end = "</" + name;  // skips the element's content
        const auto same = [](char one, char two) {
          return std::tolower(static_cast<unsigned char>(one)) == two;
        };
        // Stops before the end tag, which the next round reads like other tags, closing the
        // running part. Without an end tag, nothing is left to read.
        html.remove_prefix(std::search(html.begin(), html.end(), end.begin(), end.end(), same) -
                           html.begin());
      } else {
        OnTag(name, tag);
      }
    }
    EndPart();
  }

 private:
  // Blanks are joined across calls too, because the running part remembers whether it ends with
  // one.
  void AddText(std::string_view text) {
    for (const char c : text) {
      if (!IsBlank(c))
        part.text += c;
      else if (!part.text.empty() && part.text.back() != ' ')
        part.text += ' ';
    }
  }

  void OnTag(const std::string& name, std::string_view tag) {
    static constexpr std::string_view flowing[] = {"b",    "i",     "u",    "em",  "strong",
                                                   "span", "small", "font", "code"};
    const std::string_view plain = std::string_view(name).substr(name.starts_with('/') ? 1 : 0);
    if (std::ranges::find(flowing, plain) != std::end(flowing)) return;
    EndPart();
    // EndPart has reset the kind to Text. "h1" makes it a title; "/h1" has three characters and
    // leaves it.
    if (name.size() == 2 && name[0] == 'h' && std::isdigit(static_cast<unsigned char>(name[1])))
      part.kind = WebPage::Part::Title;
    if (name == "a") part = {WebPage::Part::Link, "", Attribute(tag, "href")};
  }

  void EndPart() {
    while (part.text.ends_with(' ')) part.text.pop_back();
    if (!part.text.empty()) {
      part.text = Decode(part.text);
      page.parts.push_back(std::move(part));
    }
    part = {WebPage::Part::Text, ""};
  }

  WebPage::Part part{WebPage::Part::Text, ""};
};

}  // namespace

WebPage WebPage::Read(std::string_view html) {
  Reader reader;
  // Input that isn't UTF-8 gives a page without parts.
  reader.Read(IsUtf8(html) ? html : "");
  return std::move(reader.page);
}
