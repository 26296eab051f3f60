#pragma once

#include <functional>
#include <limits>
#include <string>
#include <vector>

#include "base/Lifetime.h"
#include "base/Value.h"
#include "base/signals/Callback.h"

class Runtime;

namespace Backend {

// How a test changes one of the server's answers.
struct Intervention {
  static constexpr double UntilReleased = std::numeric_limits<double>::infinity();

  std::string error;                             // refuses with this text
  std::function<void(ValueDictionary&)> change;  // gets the answer's content
  double delay = 0;                              // seconds
  bool cut = false;                              // closes the connection instead
  int status = 0;                                // replaces the status of a web answer
  std::string player;  // only for a realtime message to this uid; if empty, to anybody
};

// Lets tests change the server's answers, by name: an action ("boot"), a path ("/assets/manifest.json"), a command or
// push ("GameConfig"), or one of "handshake", "login" and "room". A refused command isn't carried out. Messages keep
// their order on a connection, so a delayed one holds up those behind it.
//
//   server.interventions.Next("login", {.error = "banned"});
//   server.interventions.Next("GameConfig", {.delay = Intervention::UntilReleased});
//   server.interventions.Release("GameConfig");
class Interventions {
 public:
  explicit Interventions(Runtime& runtime);

  // Applies to the next `times` answers of that name, once earlier interventions for it are used up.
  void Next(const std::string& name, Intervention intervention, int times = 1);
  void Release(const std::string& name);

  // The server asks what to do with an answer that is ready now. If the intervention has a delay, it hands the answer
  // to `Later`.
  Intervention Take(const std::string& name, const std::string& player = {});
  // Whether the next answer will be an error.
  bool Refuses(const std::string& name, const std::string& player);
  void Later(const std::string& name, double delay, Callback<> send);

 private:
  struct Waiting {
    std::string name;
    double due;
    Callback<> send;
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
