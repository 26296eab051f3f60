#pragma once

#include <string>

#include "backend/club/Player.h"

namespace Backend {

// The locale itself if there are pages in it, else English.
std::string PageLanguage(const std::string& locale);
std::string PageAddress(const GameServer& server, const std::string& locale, const std::string& page);
// Those that a sign-in tells the client, under the names that it gives them.
ValueDictionary PageAddresses(const Player& player, const std::string& locale);

// The parts of a page that the server writes itself. What they are given is plain text, and may be a player's.
namespace Html {

inline constexpr const char* Type = "text/html; charset=utf-8";
std::string Title(const std::string& text);
std::string Paragraph(const std::string& text);
std::string Link(const std::string& text, const std::string& address);

}  // namespace Html

}  // namespace Backend
