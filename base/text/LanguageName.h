#pragma once

#include <string>

// What one culture calls the language of another: "German" for ("de", "en-US"), and with a country "Portuguese
// (Brazil)".
std::string LanguageName(const std::string& culture, const std::string& inCulture);
