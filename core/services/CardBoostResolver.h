#pragma once

#include "core/controllers/IUserController.h"
#include "core/services/CardBoostContextProvider.h"

namespace Core::Services {

class ICardBoostResolver {
 public:
  virtual ~ICardBoostResolver() = default;
  // The boost that a player has on a card, or none. Without a uid it is the own player's.
  virtual std::shared_ptr<Models::CardBoost> ResolveCardBoost(const std::string& userUid,
                                                              const Models::Card* card) const = 0;
};

class CardBoostResolver : public ICardBoostResolver, public Injectable {
 public:
  std::shared_ptr<Models::CardBoost> ResolveCardBoost(const std::string& userUid,
                                                      const Models::Card* card) const override {
    return provider->CurrentContext()->GetBoost(userUid.empty() ? users->Me()->uid() : userUid, card);
  }

 private:
  Injected<ICardBoostContextProvider> provider{this};
  Injected<Controllers::IUserController> users{this};
};

}  // namespace Core::Services
