#pragma once

#include <string_view>

// The languages that a system can be set to. The numbers are kept: locale tables refer to them.
enum class SystemLanguage {
  Afrikaans,
  Arabic,
  Basque,
  Belarusian,
  Bulgarian,
  Catalan,
  Chinese,
  Czech,
  Danish,
  Dutch,
  English,
  Estonian,
  Faroese,
  Finnish,
  French,
  German,
  Greek,
  Hebrew,
  Hungarian,
  Icelandic,
  Indonesian,
  Italian,
  Japanese,
  Korean,
  Latvian,
  Lithuanian,
  Norwegian,
  Polish,
  Portuguese,
  Romanian,
  Russian,
  SerboCroatian,
  Slovak,
  Slovenian,
  Spanish,
  Swedish,
  Thai,
  Turkish,
  Ukrainian,
  Vietnamese,
  ChineseSimplified,
  ChineseTraditional,
  Unknown
};

// The language of a locale name as the system writes it: "de_AT.UTF-8", "pt_BR", "zh_TW".
SystemLanguage LanguageOf(std::string_view locale);
