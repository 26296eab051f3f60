#pragma once

#include <vector>

#include "core/models/Card.h"

namespace Core::Models {

// What a player's copy of a card has gained, for example by training.
class CardBoost : public Qel::Models::Model {
 public:
  int card_id() const { return Val("card_id", -1); }
  CardValues boost() const { return CardValues(Get<std::vector<int>>("boost")); }
  bool trained() const { return Val("trained", false); }
};

// The boosts of one player.
class UserCardBoost {
 public:
  explicit UserCardBoost(std::string userUid) : UserUid(std::move(userUid)) {}
  void Add(std::shared_ptr<CardBoost> boost) { boosts[boost->card_id()] = std::move(boost); }
  std::shared_ptr<CardBoost> ForCard(const Card* card) const {
    return card ? boosts.Get(card->id()) : nullptr;
  }

  const std::string UserUid;

 private:
  Dictionary<int, std::shared_ptr<CardBoost>> boosts;
};

// The boosts of all players on screen. The code that makes a context also fills it.
class CardBoostContext {
 public:
  void Add(const std::string& userUid, std::shared_ptr<CardBoost> boost);
  std::shared_ptr<CardBoost> GetBoost(const std::string& userUid, const Card* card) const;  // or none
  void Clear() { users.Clear(); }

 private:
  Dictionary<std::string, std::shared_ptr<UserCardBoost>> users;
};

}  // namespace Core::Models
