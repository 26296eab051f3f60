#pragma once

#include <functional>
#include <memory>
#include <string_view>

#include "base/Lifetime.h"
#include "core/models/CardTeam.h"
#include "core/services/tools/ICardsConfigLoader.h"

namespace Core::Services {

// The card catalogue in memory. It is loaded once, before any screen reads it.
class ICardRepository {
 public:
  virtual ~ICardRepository() = default;
  // Calls `done` once, or `failed` when there is no readable catalogue; neither once the lifetime has ended.
  virtual void LoadFrom(Tools::ICardsConfigLoader& loader, Lifetime& lifetime, std::function<void()> done,
                        std::function<void()> failed) = 0;
  virtual std::shared_ptr<Models::Card> Get(int id) const = 0;  // or none
  // One entry for each id, in order; an id that the catalogue lacks gives an empty one.
  virtual List<std::shared_ptr<Models::Card>> GetMultiple(const std::vector<int>& ids) const = 0;
  virtual const List<std::shared_ptr<Models::Card>>& All() const = 0;
  virtual const List<std::shared_ptr<Models::CardTeam>>& Teams() const = 0;
  virtual std::shared_ptr<Models::CardTeam> GetTeam(std::string_view uid) const = 0;  // or none
};

}  // namespace Core::Services
