#pragma once

#include <string>
#include <vector>

#include "backend/club/Player.h"

// A friendship is two entries, one by each player. A single entry appears in its owner's list, and as a request to the
// other player. A match between friends that began with a challenge has `Occasion::Challenge`.
namespace Backend {

std::vector<Player> FriendsOf(const Player& player);  // his list, including players who haven't answered him
std::vector<Player> OnlineFriendsOf(const Player& player);

// The key of a text that says why somebody can't be challenged now; empty when he can.
std::string WhyUnavailable(const Player& player);  // by any friend
std::string WhyNotChallengeable(const Player& other, const Player& by);
bool HasChallenged(const Player& one, const Player& other);  // and the other hasn't answered yet

// An event: the player's list of friends, who of them is online, or his own visibility has changed.
struct FriendsChanged {
  Player player;
};

}  // namespace Backend
