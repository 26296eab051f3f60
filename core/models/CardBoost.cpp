/*
 * Keeps the boosts of different players apart, with one UserCardBoost per user uid.
 */
#include "core/models/CardBoost.h"

namespace Core::Models {

void CardBoostContext::Add(const std::string& userUid, std::shared_ptr<CardBoost> boost) {
  auto& user = users[userUid];
  if (!user) user = std::make_shared<UserCardBoost>(userUid);
  user->Add(std::move(boost));
}

// Gives null for an empty uid, an unknown user or no card.
std::shared_ptr<CardBoost> CardBoostContext::GetBoost(const std::string& userUid, const Card* card) const {
  const auto user = userUid.empty() ? nullptr : users.Get(userUid);
  return user ? user->ForCard(card) : nullptr;
}

}  // namespace Core::Models
