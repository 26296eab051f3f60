/*
 * Keeps cards by id and teams by uid, and shares ownership of them with whoever asks.
 */
#pragma once

#include <optional>

#include "core/services/ICardRepository.h"

namespace Core::Services {

class CardRepository : public ICardRepository {
 public:
  void LoadFrom(Tools::ICardsConfigLoader& loader, Lifetime& lifetime, std::function<void()> done,
                std::function<void()> failed) override;
  std::shared_ptr<Models::Card> Get(int id) const override { return cards.Get(id); }
  List<std::shared_ptr<Models::Card>> GetMultiple(const std::vector<int>& ids) const override;
  const List<std::shared_ptr<Models::Card>>& All() const override;
  const List<std::shared_ptr<Models::CardTeam>>& Teams() const override;
  std::shared_ptr<Models::CardTeam> GetTeam(std::string_view uid) const override { return teams.Get(uid); }

 private:
  bool Read(std::string text);

  Dictionary<int, std::shared_ptr<Models::Card>> cards;
  Dictionary<std::string, std::shared_ptr<Models::CardTeam>> teams;
  // Both lists are `mutable` because the const getters fill them on the first call. The getters
  // return references to them, which hold only as long as the repository lives.
  mutable std::optional<List<std::shared_ptr<Models::Card>>> allCards;
  mutable std::optional<List<std::shared_ptr<Models::CardTeam>>> allTeams;
};

}  // namespace Core::Services
