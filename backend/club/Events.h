#pragma once

#include <functional>
#include <string>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "backend/Timers.h"
#include "backend/club/Player.h"

namespace Backend {

// Features tell what has happened, and others listen, inside the same transaction and in the order in which they have
// joined the server. Any struct is an event; one that concerns few stands in its feature's header.
//
//   server.events.On<LevelReached>([](const LevelReached& event) { event.player.Grant({.coins = 100}); });
//   server.events.Tell(PackOpened{player, "basic", cards});
class Events {
 public:
  template <class Event>
  void On(std::function<void(const Event&)> listener) {
    listeners[typeid(Event)].push_back(
        [listener = std::move(listener)](const void* event) { listener(*static_cast<const Event*>(event)); });
  }
  template <class Event>
  void Tell(const Event& event) {
    for (const auto& listener : listeners[typeid(Event)]) listener(&event);
  }

 private:
  std::unordered_map<std::type_index, std::vector<std::function<void(const void*)>>> listeners;
};

struct Started {};  // all features have joined, and nobody is connected yet

// A connection, in this order.
struct SignedIn {
  Player player;
};
// What is pushed now stands before the answer to "ClientReady": a match or cup to resume.
struct BeforeReady {
  Player player;
};
struct AfterReady {
  Player player;
};
struct WorldEntered {
  Player player;
};
struct Disconnected {  // he has left his room by then
  Player player;
};

struct LooksChanged {  // his name or his emblem
  Player player;
};
struct Leaving {  // for good: he is deleted as soon as he is free and gone
  Player player;
};
struct WhereaboutsChanged {
  Player player;
};

// Messages that are being written, for features to add their keys.
struct DescribingConfig {
  Player player;
  ValueDictionary& config;
};
struct DescribingUser {
  Player player;
  ValueDictionary& user;
};
struct DescribingMe {  // what he alone is told of himself
  Player player;
  ValueDictionary& user;
};
struct DescribingProgress {
  Player player;
  ValueDictionary& progress;
};

// `MatchEnded` is in MatchPay.h.
struct CardGained {
  Player player;
  int card;
  bool isFirstCopy;
};
struct LevelReached {  // a classic level once in a season
  Player player;
  Mode mode;
  int level;
};
struct SeasonEnded {  // classic experience still stands; it starts anew right after this
  Day monday;         // on which that season began
};
struct PackOpened {
  Player player;
  std::string type;
  std::vector<int> cards;
};
struct CodeUsed {
  Player player;
  std::string code;
  int card = 0;  // the first that it has brought, or that of its pack
};
struct CupEnded {  // for this player
  Player player;
  std::string brand;
  int place;
  int score;  // what it has added to his cup score
};
struct TrainingDone {
  Player player;
  int card;
};

}  // namespace Backend
