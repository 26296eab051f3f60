#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>

#include "base/Value.h"

// What the server says to players. Each feature has a file in backend/texts/, whose name begins its keys:
//
//   shop.json:  {"sold_out": {"en": "%{item} is sold out.", "de": "%{item} ist ausverkauft."}}
//   player.Text("shop.sold_out", {{"item", card.label()}})
namespace Backend {

// Falls back to English if the text lacks the language, and to the key itself if there is no such text.
std::string Text(const std::string& language, const std::string& key, const ValueDictionary& values = {});
// A text that is put into words only when it is sent, because the reader of a stored text may have changed his
// language. It can be a value of another text.
ValueDictionary Phrase(const std::string& key, const ValueDictionary& values = {});
// How `Text` writes one of its values.
std::string Words(const std::string& language, const Value& value);
// "4,700" or "4.700", as `Text` writes the numbers among its values.
std::string NumberText(const std::string& language, int number);
// Formats a moment in local time. The key's text is the date pattern.
std::string DateText(const std::string& language, const std::string& key, std::int64_t moment);

// Ends a command, a web action or the joining of a room, and takes back what it has done. The player reads the text of
// the key, with `arg` for "%{arg}". A key without a text on the server reaches the client as it is, which then
// looks among its own texts.
[[noreturn]] void Refuse(const std::string& key, std::string arg = {});

struct Refusal : std::runtime_error {
  Refusal(const std::string& key, std::string arg) : runtime_error(key), arg(std::move(arg)) {}
  std::string In(const std::string& language) const { return Text(language, what(), {{"arg", arg}}); }
  ValueDictionary Answer(const std::string& language) const {
    return {{"error", In(language)}, {"error_arg", arg}};
  }
  std::string arg;
};

}  // namespace Backend
