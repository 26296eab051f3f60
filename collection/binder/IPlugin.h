#pragma once

namespace VirtualBinder::Services {

class IPlugin {
 public:
  virtual ~IPlugin() = default;
  virtual void MemoryCleanUp() = 0;  // after each page
  virtual void CreateSwapRequest(int cardId) = 0;
};

}  // namespace VirtualBinder::Services
