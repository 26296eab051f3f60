#pragma once

#include <string>

namespace Core::Services {

// With what the identity service vouches to the game server for a player who has signed in there. Both know the key.
std::string IdentitySignature(const std::string& key, const std::string& uid, const std::string& timestamp);

}  // namespace Core::Services
