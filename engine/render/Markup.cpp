/*
 * Splits rich text into bare text and spans of its bytes, and can capitalize that text while the
 * spans keep covering the same words. Parse asks ReadTag about what stands between a "<" and the
 * next ">". A span is open while its end is npos, which a closing tag or the end of Parse
 * replaces. Opening and Closing use the span's kind as an index into TagNames.
 */
#include "engine/render/Markup.h"

#include <unicode/locid.h>
#include <unicode/unistr.h>

#include <algorithm>
#include <array>
#include <map>
#include <optional>

#include "engine/templates/Values.h"

namespace {

// In the order of `Markup::Span::Kind`.
constexpr std::array<std::pair<std::string_view, Markup::Span::Kind>, 6> TagNames{{
    {"b", Markup::Span::Bold},
    {"i", Markup::Span::Italic},
    {"u", Markup::Span::Underline},
    {"s", Markup::Span::Strike},
    {"color", Markup::Span::Colored},
    {"link", Markup::Span::Link},
}};

std::optional<Color> ReadColor(std::string_view text) {
  // The length check keeps a lone quote from counting as both the opening and the closing one.
  if (text.size() >= 2 && text.front() == '"' && text.back() == '"') text = text.substr(1, text.size() - 2);
  try {
    Color color;
    ReadValue(text, color);
    return color;
  } catch (const ValueError&) {
    return {};
  }
}

// Parses the text between "<" and ">"; returns none if it is no known tag.
std::optional<Markup::Span> ReadTag(std::string_view tag) {
  const std::size_t equals = tag.find('=');
  const std::string_view name = tag.substr(0, equals);
  const auto known =
      std::find_if(TagNames.begin(), TagNames.end(), [&](const auto& entry) { return entry.first == name; });
  if (known == TagNames.end()) return {};
  Markup::Span span{known->second, 0, std::string::npos};
  const bool wantsValue = span.kind == Markup::Span::Colored || span.kind == Markup::Span::Link;
  // Rejects a mismatch both ways: "b=1" has a value too many, "link" lacks one. "link=" passes and
  // gives an empty id.
  if (wantsValue != (equals != std::string_view::npos)) return {};
  if (span.kind == Markup::Span::Link) span.id = tag.substr(equals + 1);
  if (span.kind == Markup::Span::Colored) {
    const std::optional<Color> color = ReadColor(tag.substr(equals + 1));
    if (!color) return {};
    span.color = *color;
  }
  return span;
}

}  // namespace

std::string Markup::Span::Opening() const {
  const std::string name(TagNames[kind].first);
  return "<" + name + (kind == Colored ? "=" + color.Hex() : kind == Link ? "=" + id : "") + ">";
}

std::string Markup::Span::Closing() const { return "</" + std::string(TagNames[kind].first) + ">"; }

Markup Markup::Parse(std::string_view rich) {
  Markup markup;
  markup.text.reserve(rich.size());
  while (!rich.empty()) {
    const std::size_t open = std::min(rich.find('<'), rich.size());
    markup.text += rich.substr(0, open);
    rich.remove_prefix(open);
    const std::size_t close = rich.find('>');
    if (rich.empty() || close == std::string_view::npos) break;
    const std::string_view tag = rich.substr(1, close - 1);
    if (std::optional<Span> span = ReadTag(tag)) {
      span->from = markup.text.size();
      markup.spans.push_back(std::move(*span));
    } else if (const auto ends = std::find_if(
                   TagNames.begin(), TagNames.end(),
                   [&](const auto& name) { return tag.starts_with('/') && tag.substr(1) == name.first; });
               ends != TagNames.end()) {
      // Searches from the back, so that of two nested spans of one kind the inner one ends first.
      // A closing tag with nothing open is still removed from the text.
      const auto begun = std::find_if(markup.spans.rbegin(), markup.spans.rend(), [&](const Span& span) {
        return span.kind == ends->second && span.to == std::string::npos;
      });
      if (begun != markup.spans.rend()) begun->to = markup.text.size();
    } else {
      // In "1 < 2 <b>x</b>" the first candidate is " 2 <b"; dropping it whole would lose the real
      // tag.
      markup.text += '<';  // not a tag; the text after it may still contain one
      rich.remove_prefix(1);
      continue;
    }
    rich.remove_prefix(close + 1);
  }
  markup.text += rich;
  for (Span& span : markup.spans) span.to = std::min(span.to, markup.text.size());
  return markup;
}

// Converts the text between span ends piece by piece, because capitals may take another number of bytes and would shift
// the spans.
Markup Markup::InCapitals() const {
  // In Greek, capitals carry no accents. These rules don't change other scripts.
  const icu::Locale Greek("el");
  std::map<std::size_t, std::size_t> moved{{0, 0}, {text.size(), 0}};
  for (const Span& span : spans) moved[span.from] = moved[span.to] = 0;
  Markup capitals;
  for (auto piece = moved.begin(); piece != moved.end(); ++piece) {
    // Has to be taken before the conversion below, which appends to the same string.
    piece->second = capitals.text.size();
    const auto next = std::next(piece);
    if (next == moved.end()) break;
    icu::UnicodeString::fromUTF8(text.substr(piece->first, next->first - piece->first))
        .toUpper(Greek)
        .toUTF8String(capitals.text);
  }
  capitals.spans = spans;
  for (Span& span : capitals.spans) {
    span.from = moved[span.from];
    span.to = moved[span.to];
  }
  return capitals;
}
