#pragma once

#include <string>

namespace Assets::Services {

// What the assets need to know of the player.
class ICurrentSession {
 public:
  virtual ~ICurrentSession() = default;
  virtual bool IsLoggedIn() const = 0;
  virtual std::string Region() const = 0;  // may be empty
};

}  // namespace Assets::Services
