#pragma once

#include <memory>

#include "core/models/CardBoost.h"
#include "engine/inject/Injected.h"

namespace Core::Services {

// The boosts that count now: those of the screen that registered its context last.
class ICardBoostContextProvider {
 public:
  virtual ~ICardBoostContextProvider() = default;
  virtual const std::shared_ptr<Models::CardBoostContext>& CurrentContext() const = 0;
  // The code that made the context goes on filling it.
  virtual void Register(std::shared_ptr<Models::CardBoostContext> newContext) = 0;
  virtual void Clear() = 0;  // from now on there are no boosts
};

class CardBoostContextProvider : public ICardBoostContextProvider, public Injectable {
 public:
  void PostConstruct() override { Clear(); }
  const std::shared_ptr<Models::CardBoostContext>& CurrentContext() const override { return current; }
  void Register(std::shared_ptr<Models::CardBoostContext> newContext) override {
    current = std::move(newContext);
  }
  void Clear() override { current = std::make_shared<Models::CardBoostContext>(); }
  std::shared_ptr<Models::CardBoost> ResolveCardBoost(const std::string& userUid,
                                                      const Models::Card* card) const {
    return current->GetBoost(userUid, card);
  }

 private:
  std::shared_ptr<Models::CardBoostContext> current;
};

namespace CardBoostContextFeeder {

// Puts one player's boosts in place of all others.
inline void Feed(Models::CardBoostContext& context,
                 const List<std::shared_ptr<Models::CardBoost>>& cardBoosts, const std::string& userUid) {
  context.Clear();
  for (const auto& boost : cardBoosts) context.Add(userUid, boost);
}

}  // namespace CardBoostContextFeeder

}  // namespace Core::Services
