#pragma once

#include <string>

namespace Lobbies {

// Where matches begin: against others, or against the computer. A game type is "unlimited", "head_to_head", "reality"
// or "evolution"; for one without a lobby nothing happens.
class IEntry {
 public:
  virtual ~IEntry() = default;
  virtual void EnterLobby(const std::string& gameType) = 0;
  virtual void EnterAiLobby(const std::string& gameType) = 0;
};

}  // namespace Lobbies
