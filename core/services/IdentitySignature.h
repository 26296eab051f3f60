#pragma once

#include <string>

namespace Core::Services {

// The signature with which the identity service confirms a sign-in to the game server. Both know the key.
std::string IdentitySignature(const std::string& key, const std::string& uid, const std::string& timestamp);

}  // namespace Core::Services
