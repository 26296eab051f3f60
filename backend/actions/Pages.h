#pragma once

#include <string>

#include "base/Value.h"

class GameServer;

// The address of a page in this language, or in English.
std::string PageAddress(const GameServer& server, const std::string& locale, const std::string& page);
// Those that a sign-in tells the client, under the names that it gives them.
ValueDictionary PageAddresses(const GameServer& server, const std::string& locale);
