#pragma once

namespace VirtualBinder::Services {

class IPlugin {
 public:
  virtual ~IPlugin() = default;
  virtual void MemoryCleanUp() = 0;  // called whenever a page has been drawn
  virtual void CreateSwapRequest(int cardId) = 0;
};

}  // namespace VirtualBinder::Services
