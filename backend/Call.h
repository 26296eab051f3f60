#pragma once

#include <string>
#include <vector>

#include "backend/Texts.h"
#include "backend/catalogue/Cards.h"
#include "backend/club/Player.h"

namespace Backend {

// One command of one player. Nothing in the request is believed: a key that is missing or holds another kind is
// refused, unless the read names what to take when it is missing.
class Call {
 public:
  GameServer& server;
  const Player player;  // the one of the connection
  const std::string& command;
  const ValueDictionary& request;

  int Int(std::string_view key) const;
  int Int(std::string_view key, int missing) const { return request.Has(key) ? Int(key) : missing; }
  std::string Text(std::string_view key) const;
  std::string Text(std::string_view key, const std::string& missing) const {
    return request.Has(key) ? Text(key) : missing;
  }
  bool Flag(std::string_view key) const;                             // false when missing
  std::vector<int> Ints(std::string_view key) const;                 // none when missing
  std::vector<ValueDictionary> Objects(std::string_view key) const;  // none when missing

  // Under the command's name, with the request's "scope". Without this call a command that succeeds has no answer.
  void Answer(ValueDictionary answer = {}) const;
};

// A "cd", as messages describe it.
ValueDictionary CountdownOf(double seconds, double secondsLeft, bool isPaused = false);

}  // namespace Backend
