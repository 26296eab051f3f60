#pragma once

#include <string>

namespace Backend {

class GameServer;

// All articles as part of a page, the newest first.
std::string NewsAsHtml(GameServer& server, const std::string& language);

}  // namespace Backend
