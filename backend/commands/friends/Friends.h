#pragma once

#include <string>
#include <vector>

#include "backend/club/Player.h"

// A friendship is two one-way entries. One alone shows in its owner's list, and to the other as a request.
// A match between friends that began with a challenge has `Occasion::Challenge`.
namespace Backend {

std::vector<Player> FriendsOf(const Player& player);  // his list: also those who haven't answered yet
std::vector<Player> OnlineFriendsOf(const Player& player);

// The key of a text that says why somebody can't be challenged now; empty when he can.
std::string WhyUnavailable(const Player& player);  // by any of his friends
std::string WhyNotChallengeable(const Player& other, const Player& by);
bool HasChallenged(const Player& one, const Player& other);  // who hasn't answered yet

// His list, or who of it is online, or his own visibility has changed.
struct FriendsChanged {
  Player player;
};

}  // namespace Backend
