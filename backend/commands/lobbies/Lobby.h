#pragma once

#include <list>
#include <optional>

#include "backend/commands/match/MatchTable.h"

namespace Backend {

// The room of one game type, in which players are paired: with each other, or after a while with the computer.
// Whoever searches is in the room, and his whereabouts are `Searching`.
class Lobby {
 public:
  using Start = void (*)(MatchSetup);  // refuses when the match can't be played

  Lobby(GameServer& server, std::string gameType, Mode mode, Start start);

  const std::string gameType, room;
  void Admit(const Player& player) const;  // refuses who can't play here now
  void StartMatch(const Player& player, const Player& other, Occasion occasion) const;

  // Each of these calls answers with the state of the player's search, even if it hasn't changed.
  void Request(const Player& player);
  void Abort(const Player& player);
  void Confirm(const Player& player);

 private:
  struct Search {
    Player player;
    bool isLonely = false;  // he has been told that the computer will step in
    std::optional<Player> rival;
    bool hasConfirmed = false;
    Timer timer;
  };

  void OnJoined(const Player& player) const;
  void OnLeft(const Player& player);
  Search* Find(const Player& player);
  void Seek(Search& search);
  void AwaitComputer(Search& search);
  void Offer(Search& search, const Player& rival);
  void Withdraw(std::array<Player, 2> pair, const std::function<bool(const Search&)>& isOut);
  void KickOff(std::array<Player, 2> pair);
  void Tell(const Player& player, const Search* search) const;

  GameServer& server;
  const Mode mode;
  const Start start;
  std::list<Search> searches;  // the oldest first
  Lifetime lifetime;
};

}  // namespace Backend
