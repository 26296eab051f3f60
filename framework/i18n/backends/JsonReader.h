#pragma once

#include <algorithm>
#include <string>
#include <string_view>

#include "base/collections/Dictionary.h"

namespace Qel::I18n::Backends {

// Reads a locale file into one flat dictionary: {"en": {"menu": {"title": "Play", "items": ["a"]}}} gives
// "en.menu.title" and "en.menu.items.0". Numbers and flags stay as they are written, a null is no text.
//
// Translators send files with small mistakes, so it takes what it can: a broken object or array ends where it
// breaks. It throws when there is nothing to take, for a broken "\u" and for what isn't UTF-8.
class JsonReader {
 public:
  static Dictionary<std::string, std::string> Parse(std::string_view json);

 private:
  enum class Token {
    None,
    CurlyOpen,
    CurlyClose,
    SquaredOpen,
    SquaredClose,
    Colon,
    Comma,
    String,
    Number,
    True,
    False,
    Null
  };

  explicit JsonReader(std::string_view text) : text(text) {}
  Token NextToken();
  void ReadValue(Token token);
  void ReadObject();
  void ReadArray();
  std::string ReadString();
  char32_t ReadUnit();
  std::string ReadWord();
  void ReadMember(const std::string& name, Token token);
  void Store(std::string value);

  char Peek() const { return at < text.size() ? text[at] : ' '; }
  std::string_view Rest() const { return text.substr(std::min(at, text.size())); }
  bool AtEnd() const { return at >= text.size(); }

  std::string_view text;
  std::size_t at = 0;
  std::string key;  // of the value that is being read
  int depth = 0;
  Dictionary<std::string, std::string> texts;
};

}  // namespace Qel::I18n::Backends
