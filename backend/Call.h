#pragma once

#include <string>
#include <vector>

#include "backend/Texts.h"
#include "backend/catalogue/Cards.h"
#include "backend/club/Player.h"

namespace Backend {

// A command that a player has sent. The request isn't trusted: reading a key that is missing or has the wrong type
// refuses the command, unless there is a default for a missing one.
class Call {
 public:
  GameServer& server;
  const Player player;  // who has sent it
  const std::string& command;
  const ValueDictionary& request;

  int Int(std::string_view key) const;
  int Int(std::string_view key, int missing) const { return request.Has(key) ? Int(key) : missing; }
  std::string Text(std::string_view key) const;
  std::string Text(std::string_view key, const std::string& missing) const {
    return request.Has(key) ? Text(key) : missing;
  }
  bool Flag(std::string_view key) const;                             // false when missing
  std::vector<int> Ints(std::string_view key) const;                 // empty when missing
  std::vector<ValueDictionary> Objects(std::string_view key) const;  // empty when missing

  // Answers under the command's name, with the request's "scope". A command that succeeds without this call has no
  // answer.
  void Answer(ValueDictionary answer = {}) const;
};

// A countdown, as messages describe it under "cd".
ValueDictionary CountdownOf(double seconds, double secondsLeft, bool isPaused = false);

}  // namespace Backend
