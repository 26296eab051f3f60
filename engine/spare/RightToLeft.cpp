/*
 * Puts text with markup into visual order, line by line. The tags are taken out first, ICU's
 * bidirectional algorithm orders the bare characters of each line from the right, and Tags writes
 * the markup back around them by their offsets in the bare text. The whole result is reversed at
 * the end, so that it reads from left to right.
 */
#include "engine/spare/RightToLeft.h"

#include <unicode/ubidi.h>
#include <unicode/uchar.h>

#include <algorithm>
#include <vector>

#include "base/text/Utf8.h"
#include "engine/render/Markup.h"

namespace {

// Only strong right-to-left letters count; digits and punctuation alone don't.
bool RunsFromRight(char32_t character) {
  const UCharDirection direction = u_charDirection(static_cast<UChar32>(character));
  return direction == U_RIGHT_TO_LEFT || direction == U_RIGHT_TO_LEFT_ARABIC;
}

// A letter with its combining marks, such as Hebrew vowel points.
struct Character {
  // Markup spans count in bytes and ICU in UTF-16 units, so both offsets are kept. A Hebrew letter
  // advances them by 2 and 1, a character above 0xFFFF by 4 and 2.
  std::u32string letters;
  std::size_t from;  // offset in bytes of the text
  std::size_t unit;  // offset in UTF-16 units
  int fromLeft = 0;  // position on the line
};

std::vector<Character> Split(std::string_view text) {
  std::vector<Character> characters;
  std::size_t from = 0, unit = 0;
  for (const char32_t letter : ToCodePoints(text)) {
    const bool isPoint = u_getCombiningClass(static_cast<UChar32>(letter)) != 0;
    // A mark at the very start has no letter to join and becomes a character of its own.
    if (!isPoint || characters.empty()) characters.push_back({{}, from, unit});
    characters.back().letters += letter;
    from += FromCodePoints({&letter, 1}).size();
    unit += letter > 0xFFFF ? 2 : 1;
  }
  return characters;
}

// The characters of one line in visual order, from the right.
std::vector<Character> InOrder(std::string_view line) {
  std::vector<Character> characters = Split(line);
  const std::u16string units = ToUtf16(line);
  UErrorCode error = U_ZERO_ERROR;
  UBiDi* order = ubidi_open();
  // ICU keeps a pointer to the text, so `units` has to live until the order is closed.
  ubidi_setPara(order, units.data(), static_cast<std::int32_t>(units.size()), UBIDI_RTL, nullptr, &error);
  for (Character& character : characters) {
    const auto unit = static_cast<std::int32_t>(character.unit);
    character.fromLeft = ubidi_getVisualIndex(order, unit, &error);
    // The label mirrors all brackets, as Hebrew needs it, so those in left-to-right text are mirrored in advance.
    if (ubidi_getLevelAt(order, unit) % 2 == 0) {
      char32_t& letter = character.letters.front();
      letter = static_cast<char32_t>(u_charMirror(static_cast<UChar32>(letter)));
    }
  }
  ubidi_close(order);
  // Two Hebrew letters, a space and "12" have the positions 4, 3, 2, 0, 1. Sorted from the right,
  // the digits come out as "21".
  std::stable_sort(characters.begin(), characters.end(),
                   [](const Character& one, const Character& two) { return one.fromLeft > two.fromLeft; });
  return characters;
}

// Closes and reopens tags where the new order has split the text of a tag.
class Tags {
 public:
  explicit Tags(const std::vector<Markup::Span>& spans) : spans(spans) {}

  void MoveTo(std::size_t offset, std::string& out) {
    auto holds = [&](const Markup::Span* span) { return span->from <= offset && offset < span->to; };
    // Tags must stay nested, so the first span that has ended closes with all that were opened
    // after it. Those that still hold the offset are opened again below.
    const auto broken = std::find_if_not(open.begin(), open.end(), holds);
    Close(broken, out);
    for (const Markup::Span& span : spans) {
      if (!holds(&span) || std::find(open.begin(), open.end(), &span) != open.end()) continue;
      open.push_back(&span);
      out += span.Opening();
    }
  }
  void End(std::string& out) { Close(open.begin(), out); }

 private:
  void Close(std::vector<const Markup::Span*>::iterator from, std::string& out) {
    for (auto at = open.end(); at != from;) out += (*--at)->Closing();
    open.erase(from, open.end());
  }
  const std::vector<Markup::Span>& spans;
  std::vector<const Markup::Span*> open;
};

}  // namespace

bool HasRightToLeft(std::string_view text) {
  const std::u32string characters = ToCodePoints(text);
  return std::any_of(characters.begin(), characters.end(), RunsFromRight);
}

std::string ShapeRightToLeft(std::string_view text) {
  const Markup markup = Markup::Parse(text);
  std::string result;
  Tags tags(markup.spans);
  // The bound is inclusive, so the empty line after a final line break is visited too.
  for (std::size_t from = 0; from <= markup.text.size();) {
    const std::size_t end = std::min(markup.text.find('\n', from), markup.text.size());
    for (const Character& character : InOrder(std::string_view(markup.text).substr(from, end - from))) {
      tags.MoveTo(from + character.from, result);
      result += FromCodePoints(character.letters);
    }
    if (end < markup.text.size()) result += '\n';
    from = end + 1;
  }
  tags.End(result);
  std::u32string letters = ToCodePoints(result);
  // This turns the tags around as well and puts combining marks before their letters; reversing
  // the text again restores both.
  std::reverse(letters.begin(), letters.end());
  return FromCodePoints(letters);
}
