#pragma once

#include <string>

#include "backend/club/Player.h"

namespace Backend {

// The language of the pages for a locale: the locale itself if there are pages in it, else English.
std::string PageLanguage(const std::string& locale);
std::string PageAddress(const GameServer& server, const std::string& locale, const std::string& page);
// The addresses that a client gets at the sign-in, by the client's names for them.
ValueDictionary PageAddresses(const Player& player, const std::string& locale);

// Builds the parts of a page that the server writes itself. The arguments are plain text, which is escaped and so may
// come from a player.
namespace Html {

inline constexpr const char* Type = "text/html; charset=utf-8";
std::string Title(const std::string& text);
std::string Paragraph(const std::string& text);
std::string Link(const std::string& text, const std::string& address);

}  // namespace Html

}  // namespace Backend
