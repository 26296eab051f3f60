/*
 * Lets a caller go to the hub or the ranking without knowing how.
 */
#pragma once

namespace VIPs::Services {

class IPlugin {
 public:
  virtual ~IPlugin() = default;
  virtual void ToVIPsHub() = 0;
  virtual void ToOnlineRanking() = 0;
};

}  // namespace VIPs::Services
