#pragma once

#include <string>

namespace Qel::Network {

// Builds a user agent: `UserAgentBuilder("Ball", "1.2", "Linux").Append("Engine", "3").ToString()` is
// "Ball/1.2 (Linux) Engine/3". An empty version or comment is left out.
class UserAgentBuilder {
 public:
  UserAgentBuilder() = default;
  UserAgentBuilder(const std::string& name, const std::string& version, const std::string& comment = "") {
    Append(name, version, comment);
  }
  UserAgentBuilder& Append(const std::string& name, const std::string& version = "",
                           const std::string& comment = "");
  const std::string& ToString() const { return text; }

 private:
  std::string text;
  bool first = true;
};

}  // namespace Qel::Network
