#pragma once

#include <functional>
#include <limits>
#include <string>
#include <vector>

#include "base/Lifetime.h"
#include "base/Value.h"

class Runtime;

namespace Backend {

// What becomes of one answer when a test or a journey wants it otherwise.
struct Intervention {
  static constexpr double UntilReleased = std::numeric_limits<double>::infinity();

  std::string error;                             // refused, with this text
  std::function<void(ValueDictionary&)> change;  // gets the answer's content
  double delay = 0;                              // seconds
  bool cut = false;                              // the connection ends in its place
  int status = 0;                                // of a web answer
  std::string player;                            // only a realtime message to this uid; empty: to anybody
};

// The answers that are to be otherwise, by name: an action ("boot"), a path ("/assets/manifest.json"), a command
// or push ("GameConfig"), or one of "handshake", "login" and "room". A refused command isn't carried out. A connection
// keeps its order: what comes behind a delayed message waits with it.
//
//   server.interventions.Next("login", {.error = "banned"});
//   server.interventions.Next("GameConfig", {.delay = Intervention::UntilReleased});
//   server.interventions.Release("GameConfig");
class Interventions {
 public:
  explicit Interventions(Runtime& runtime);

  // For the next answers under the name, after those that were asked for before.
  void Next(const std::string& name, Intervention intervention, int times = 1);
  void Release(const std::string& name);

  // For the server: what to do with an answer that is ready now, and the later moment when it is time to send it.
  Intervention Take(const std::string& name, const std::string& player = {});
  bool Refuses(const std::string& name, const std::string& player);  // whether the next one is an error
  void Later(const std::string& name, double delay, std::function<void()> send);

 private:
  struct Waiting {
    std::string name;
    double due;
    std::function<void()> send;
  };
  using Wanted = std::vector<std::pair<std::string, Intervention>>;
  Wanted::iterator Find(const std::string& name, const std::string& player);
  void Send(const std::function<bool(const Waiting&)>& isDue);

  Runtime& runtime;
  Wanted wanted;
  std::vector<Waiting> waiting;
  Lifetime lifetime;
};

}  // namespace Backend
