/*
 * Turns keys into sentences in a player's language. `Text` finds the entry and puts its values
 * into words through `Words`, which calls `Text` again for a phrase, so that phrases can nest.
 * Numbers and dates follow the culture that the language names in a text of its own.
 */
#include "backend/Texts.h"

#include <filesystem>

#include "base/Json.h"
#include "base/Log.h"
#include "base/text/Culture.h"
#include "base/text/Placeholders.h"
#include "engine/device/Files.h"

namespace Backend {

namespace {

using Texts = Dictionary<std::string, ValueDictionary>;  // by key, then by language

// A group with a string under "en" is a text, and anything else is a level of keys. In shop.json,
// "sold_out" holds "en", so its key becomes "shop.sold_out".
void Collect(const std::string& key, const ValueDictionary& group, Texts& texts) {
  if (group.Get("en").Is<std::string>()) return texts.Add(key, group);
  for (const auto& [name, inner] : group) Collect(key + "." + name, inner.As<ValueDictionary>(), texts);
}

Texts ReadTexts() {
  Texts texts;
  for (const std::filesystem::path file : Files::List("backend/texts"))
    Collect(file.stem(), Json::Parse(*Files::Read(file)).As<ValueDictionary>(), texts);
  return texts;
}

// Passes no values, so the lookup can't come back here by way of `NumberText`.
Culture CultureOf(const std::string& language) { return Culture(Text(language, "server.culture")); }

}  // namespace

std::string Text(const std::string& language, const std::string& key, const ValueDictionary& values) {
  // Read at the first call and then kept, so changed files count only after a restart.
  static const Texts texts = ReadTexts();
  const ValueDictionary* text = texts.Find(key);
  if (!text) {  // one of the client's own keys, unless its first part names one of our files
    const auto group = key.find('.');
    if (group != key.npos && Files::Exists("backend/texts/" + key.substr(0, group) + ".json"))
      Log::Warning("Missing key: " + key);
    return key;
  }
  Dictionary<std::string, std::string> words;
  for (const auto& [name, value] : values) words[name] = Words(language, value);
  // `Collect` keeps only entries with an English string, so the fallback is there.
  return FillPlaceholders(text->At(text->Has(language) ? language : "en").As<std::string>(), words);
}

ValueDictionary Phrase(const std::string& key, const ValueDictionary& values) {
  return {{"text", key}, {"values", values}};
}

std::string Words(const std::string& language, const Value& value) {
  // A dictionary is read as a `Phrase`, so it needs both "text" and "values".
  if (const auto* phrase = value.If<ValueDictionary>())
    return Text(language, phrase->At("text").As<std::string>(), phrase->At("values").As<ValueDictionary>());
  return value.Is<int>() ? NumberText(language, value.As<int>()) : value.TextOr(value.ToString());
}

std::string NumberText(const std::string& language, int number) {
  return CultureOf(language).Format(number, "##,0");
}

std::string DateText(const std::string& language, const std::string& key, std::int64_t moment) {
  return CultureOf(language).Format(std::chrono::system_clock::from_time_t(moment), Text(language, key));
}

void Refuse(const std::string& key, std::string arg) { throw Refusal(key, std::move(arg)); }

}  // namespace Backend
