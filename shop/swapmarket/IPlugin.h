/*
 * An interface for leaving towards the swap requests or a shop card.
 */
#pragma once

namespace SwapMarket::Services {

class IPlugin {
 public:
  virtual ~IPlugin() = default;
  virtual void ToSwapRequests() = 0;
  virtual void ToShopAndScrollToCard(int cardId) = 0;
};

}  // namespace SwapMarket::Services
