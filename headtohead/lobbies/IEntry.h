#pragma once

#include <string>

namespace Lobbies {

// Where matches begin: against others, or against the computer. A game type is "unlimited", "head_to_head", "reality" or
// "evolution".
class IEntry {
 public:
  virtual ~IEntry() = default;
  virtual void EnterLobby(const std::string& gameType) = 0;
  virtual void EnterAiLobby(const std::string& gameType) = 0;
};

namespace Controllers {

class IGameLobbiesController {
 public:
  virtual ~IGameLobbiesController() = default;
  virtual void UpdateLobbies() = 0;  // asks the server for the list
};

}  // namespace Controllers
}  // namespace Lobbies
