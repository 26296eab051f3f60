/*
 * Reads JSON by recursive descent and stores each leaf under its dotted path. NextToken skips
 * blanks and names what comes next, ReadValue picks the function for that kind, and ReadMember
 * extends the shared key while a nested value is read. They all move the same position, so each
 * relies on where the one before it stopped.
 */
#include "framework/i18n/backends/JsonReader.h"

#include <charconv>
#include <stdexcept>

#include "base/text/Utf8.h"

namespace Qel::I18n::Backends {
namespace {

// The length of the blank with which the text begins, or 0. Pasted lines may hold no-break spaces.
std::size_t BlankLength(std::string_view text) {
  // The last two take more than one byte in UTF-8, so callers need the length to step over a
  // blank.
  for (const std::string_view blank : {" ", "\t", "\n", "\v", "\f", "\r", "\u00A0", "\u202F"})
    if (text.starts_with(blank)) return blank.size();
  return 0;
}
// The text must not be empty, because its first byte is looked at; ReadWord checks for the end
// before it asks.
bool BreaksWord(std::string_view text) {
  return BlankLength(text) > 0 || std::string_view("{}[],:\"").find(text.front()) != std::string_view::npos;
}

}  // namespace

Dictionary<std::string, std::string> JsonReader::Parse(std::string_view json) {
  if (!IsUtf8(json)) throw std::runtime_error("The text isn't UTF-8.");
  // The byte order mark is no blank. Left in place, it would be read as an unknown word and the
  // result would be empty.
  if (json.starts_with("\xEF\xBB\xBF")) json.remove_prefix(3);
  JsonReader reader(json);
  // Whatever follows the first value is ignored.
  reader.ReadValue(reader.NextToken());
  return std::move(reader.texts);
}

// Stops at opening brackets, colons, strings and numbers, because another function reads what they begin.
JsonReader::Token JsonReader::NextToken() {
  while (const std::size_t length = BlankLength(Rest())) at += length;
  if (AtEnd()) return Token::None;
  switch (const char next = Peek()) {
    case '"':
      return Token::String;
    case '{':
      return Token::CurlyOpen;
    case '[':
      return Token::SquaredOpen;
    case ':':
      return Token::Colon;
    case ',':
      return ++at, Token::Comma;
    case ']':
      return ++at, Token::SquaredClose;
    case '}':
      return ++at, Token::CurlyClose;
    default:
      if (next == '-' || (next >= '0' && next <= '9')) return Token::Number;
  }
  // The word is consumed even when it is unknown. As a member's value in an object it is then
  // passed over like a null; as an array item it ends the array.
  const std::string word = ReadWord();
  return word == "true"    ? Token::True
         : word == "false" ? Token::False
         : word == "null"  ? Token::Null
                           : Token::None;
}

void JsonReader::ReadValue(Token token) {
  switch (token) {
    case Token::CurlyOpen:
      return ReadObject();
    case Token::SquaredOpen:
      return ReadArray();
    case Token::String:
      return Store(ReadString());
    case Token::Number:
      return Store(ReadWord());
    case Token::True:
      return Store("true");
    case Token::False:
      return Store("false");
    default:
      return;
  }
}

void JsonReader::ReadObject() {
  ++at;
  while (true) {
    const Token token = NextToken();
    if (token == Token::None || token == Token::CurlyClose) return;
    // Commas between members are merely skipped, so doubled or trailing ones do no harm.
    if (token == Token::Comma) continue;
    const std::string name = ReadString();
    // Without a colon the object ends here, but the members read so far are kept.
    if (NextToken() != Token::Colon) return;
    ++at;
    ReadMember(name, NextToken());
  }
}

void JsonReader::ReadArray() {
  ++at;
  for (int index = 0;;) {
    const Token token = NextToken();
    // Nobody would ever take a colon away here.
    if (token == Token::None || token == Token::SquaredClose || token == Token::Colon) return;
    // Only items raise the index: ["a",,"b"] gives 0 and 1.
    if (token != Token::Comma) ReadMember(std::to_string(index++), token);
  }
}

void JsonReader::ReadMember(const std::string& name, Token token) {
  // Each level costs several nested calls, so the limit keeps deep input from using up the stack.
  if (++depth > 200) throw std::runtime_error("The text is nested too deep.");
  // With the key "en.menu", the name "title" makes "en.menu.title" for the value; the resize cuts
  // it back to "en.menu" for the next sibling.
  const std::size_t length = key.size();
  if (!key.empty()) key += '.';
  key += name;
  ReadValue(token);
  key.resize(length);
  --depth;
}

// Starts on the opening quote and stops behind the closing one. If the text ends first, what was
// read up to there is the result.
std::string JsonReader::ReadString() {
  std::string result;
  for (++at; !AtEnd();) {
    const char next = text[at++];
    if (next == '"') break;
    if (next != '\\') {
      result += next;
      continue;
    }
    if (AtEnd()) break;
    const char escaped = text[at++];
    // The two lists pair up by position: "n" is sixth in the first, the newline sixth in the
    // second. An escape found in neither list, other than "u", adds nothing to the result.
    constexpr std::string_view Signs = "\"/\\bfnrt", Meanings = "\"/\\\b\f\n\r\t";
    if (const auto sign = Signs.find(escaped); sign != std::string_view::npos) {
      result += Meanings[sign];
    } else if (escaped == 'u') {
      char32_t character = ReadUnit();
      // Characters beyond the first 65536 are written as two.
      if (character >= 0xD800 && character < 0xDC00 && text.substr(at, 2) == "\\u") {
        at += 2;
        const char32_t second = ReadUnit();
        // In hexadecimal, D83D and DE00 give 10000 + (3D << 10) + 200 = 1F600. A second unit
        // outside DC00 to DFFF turns both into one replacement character.
        character = second >= 0xDC00 && second < 0xE000
                        ? 0x10000 + ((character - 0xD800) << 10) + (second - 0xDC00)
                        : 0xFFFD;
      }
      result += FromCodePoints({&character, 1});
    } else {
      while (!AtEnd() && (Peek() & 0xC0) == 0x80) ++at;  // the rest of a longer character
    }
  }
  return result;
}

char32_t JsonReader::ReadUnit() {
  unsigned unit = 0;
  const std::string_view digits = Rest().substr(0, 4);
  const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), unit, 16);
  // The conversion stops at the first sign that is no hex digit, so an end short of four means a
  // bad or cut-off escape.
  if (error != std::errc() || end != digits.data() + 4) throw std::runtime_error("A \\u needs four digits.");
  at += 4;
  return unit;
}

// Doesn't check numbers: 12px begins with a digit and is kept as "12px".
std::string JsonReader::ReadWord() {
  const std::size_t start = at;
  while (!AtEnd() && !BreaksWord(Rest())) ++at;
  return std::string(text.substr(start, at - start));
}

void JsonReader::Store(std::string value) {
  // Depth is 0 only outside all objects and arrays, where there is no key to store under.
  if (depth == 0) throw std::runtime_error("The text is a bare value.");
  // When a key comes twice, the later value wins.
  texts[key] = std::move(value);
}

}  // namespace Qel::I18n::Backends
