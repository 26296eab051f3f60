#pragma once

#include <string>

// What one culture calls the language of another: "German" for ("de-DE", "en-US").
std::string LanguageName(const std::string& culture, const std::string& inCulture);
