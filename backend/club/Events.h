#pragma once

#include <functional>
#include <string>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "backend/Timers.h"
#include "backend/club/Player.h"

namespace Backend {

// Features tell what has happened, and others listen. Listeners run in the same transaction, in the order in which
// their features have joined the server. Any struct can be an event. An event that interests only a few is declared
// by the feature that tells it.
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

// The stages of a connection, in this order.
struct SignedIn {
  Player player;
};
// What is pushed now arrives before the answer to "ClientReady", as a match or cup to resume has to.
struct BeforeReady {
  Player player;
};
struct AfterReady {
  Player player;
};
struct Disconnected {  // he has left his room by then
  Player player;
};

struct AccountSynced {  // he has saved his details at the identity service
  Player player;
};
struct LooksChanged {  // his name or his emblem
  Player player;
};
struct GuestMerged {  // his cards and coins have gone to the player, and he is about to be deleted
  Player guest, player;
};
struct Leaving {  // the player is being deleted for good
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
struct DescribingMe {  // what only he himself is told
  Player player;
  ValueDictionary& user;
};
struct DescribingProgress {
  Player player;
  ValueDictionary& progress;
};

// `MatchEnded` is in MatchPay.h.
struct CardGained {  // also for a copy beyond the limit, which is burned at once
  Player player;
  int card;
  bool isFirstCopy;
};
struct LevelReached {  // told once for each level, and for classic levels again in each season
  Player player;
  Mode mode;
  int level;
};
struct SeasonEnded {  // classic experience is reset right after this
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
  int card = 0;  // the first card that the code has given, or the card that represents its pack
};
struct CupEnded {  // for this player
  Player player;
  std::string brand;
  int place;
  int score;  // the points that it has added to his cup score
};
struct TrainingDone {
  Player player;
  int card;
};

}  // namespace Backend
